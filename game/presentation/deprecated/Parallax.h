#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/presentation/scenery/MovingClounds.h"
#include "game/presentation/scenery/Parallax.h"

namespace game {

// Follows the camera horizontally, but more slowly, so that the layer looks far away. When the
// camera has moved past the layer by the layer's length, the layer jumps ahead by that length. The
// jump can't be seen if the layer shows three copies of a picture side by side, so the layer seems
// endless.
class Parallax : public engine::Component, public IParallax {
 public:
  void Initialize(const engine::SceneObject& camera) override;

  float parallaxEffect = 0;  // 0 stands still in the world, 1 moves with the camera
  SpriteLengthType lengthType = SpriteLengthType::Auto;
  float length = 0;
  bool DoNotRepeat = false;

  static void Describe(engine::Description<Parallax>& d);

 protected:
  void LateUpdate() override;

 private:
  engine::Ref<const engine::SceneObject> cameraTransform;
  float startPos = 0;
};

// Like Parallax, but also follows the camera vertically. The layer is repeated only horizontally.
class ParallaxXY : public engine::Component, public IParallax {
 public:
  void Initialize(const engine::SceneObject& camera) override;

  float parallaxEffect = 0;

  static void Describe(engine::Description<ParallaxXY>& d);

 protected:
  void LateUpdate() override;

 private:
  engine::Ref<const engine::SceneObject> cameraTransform;
  float lengthX = 0;
  engine::Vector2 startPos;
};

}  // namespace game
