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

// Something that gives loot, such as a chest. Each time it does, it also rolls all added drops.
class IDropper {
 public:
  virtual ~IDropper() = default;
  virtual void AddDrops(IAdditionalDrops& drops) = 0;
};

}  // namespace game
