#pragma once

namespace engine {

class SceneObject;

// A button that stands for something in the world, now for this, then for that. Whoever taps it
// means what it stands for (see Pointers).
class IStandIn {
 public:
  virtual ~IStandIn() = default;
  // Null for what lies on the ground: who picks one thing up goes on with the next, seen or not.
  virtual SceneObject* StandsFor() const = 0;
};

}  // namespace engine
