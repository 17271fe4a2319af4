#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// A picture behind the scene that moves less than the camera does, and so looks far away.
// Background tells it the camera.
class IParallax {
 public:
  virtual ~IParallax() = default;
  virtual void Initialize(const engine::SceneObject& camera) = 0;
};

}  // namespace game
