#pragma once

namespace game {

// A spawner of objects other than monsters, such as plants. The component "Spawners" triggers
// several of them together.
class ISpawner {
 public:
  virtual ~ISpawner() = default;
  virtual void TrySpawn() = 0;
};

}  // namespace game
