#pragma once

namespace engine {

class SceneObject;

// A button that stands for something in the world, now for this, then for that. Whoever taps it
// means what it stands for (see Pointers).
class IWorldButton {
 public:
  virtual ~IWorldButton() = default;
  // Null for what only gives something, on the ground or in a chest: who takes one thing goes on
  // with the next, seen or not.
  virtual SceneObject* WorldTarget() const = 0;
};

}  // namespace engine
