#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/presentation/scenery/MovingClounds.h"
#include "game/presentation/scenery/Parallax.h"

namespace game {

// Follows the camera sideways, but more slowly. When the camera has moved past the length of the
// layer, the layer jumps on by that length. So a layer that shows the same picture three times side
// by side never ends.
class Parallax : public engine::Component, public IParallax {
 public:
  void Initialize(const engine::SceneObject& camera) override;

  float parallaxEffect = 0;  // 0 stands in the world, 1 stays on the screen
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

// A Parallax that also follows the camera up and down. Only sideways does it jump on.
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
