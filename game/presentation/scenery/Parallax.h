// Pictures behind the scene that move less than the camera does, and so look far away.
#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

// Has to know the camera that it is seen by.
class IParallax {
 public:
  virtual ~IParallax() = default;
  virtual void Initialize(const engine::SceneObject& camera) = 0;
};

// How far a layer reaches before it repeats: the width of its sprite, or as content says.
ENGINE_ENUM(SpriteLengthType, int, Auto, Custom);

// Follows the camera sideways with a part of its speed. A layer that shows the same picture three
// times side by side never ends: it jumps on by one length when the camera has passed that.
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

// The same in both directions. Repeats sideways.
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

// Drifts to the right, and begins again after one length.
class MovingClounds : public engine::Component {
 public:
  float Speed = 0;
  SpriteLengthType lengthType = SpriteLengthType::Auto;
  float length = 0;

  static void Describe(engine::Description<MovingClounds>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  float posX = 0;
  float startY = 0;
};

}  // namespace game
