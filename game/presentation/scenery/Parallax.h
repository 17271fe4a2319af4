#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// A layer of the background that moves less than the camera does, so that it looks far away.
// Background calls Initialize.
class IParallax {
 public:
  virtual ~IParallax() = default;
  virtual void Initialize(const engine::SceneObject& camera) = 0;
};

}  // namespace game
