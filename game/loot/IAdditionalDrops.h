#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace game {

class ItemAsset;
class Player;

// Additional loot for a chest, on top of what the location gives.
class IAdditionalDrops {
 public:
  virtual ~IAdditionalDrops() = default;
  virtual std::vector<engine::Ref<ItemAsset>> Roll(const Player& player) = 0;
};

// Something that gives loot, such as a chest. Together with its own loot, it gives the additional
// loot of all objects that were passed to AddDrops.
class IDropper {
 public:
  virtual ~IDropper() = default;
  virtual void AddDrops(IAdditionalDrops& drops) = 0;
};

}  // namespace game
