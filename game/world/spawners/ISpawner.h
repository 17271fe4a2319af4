#pragma once

namespace game {

// Puts things into its location, now and then.
class ISpawner {
 public:
  virtual ~ISpawner() = default;
  virtual void TrySpawn() = 0;
};

}  // namespace game
