#pragma once

#include <vector>

#include "engine/object/Ref.h"

namespace game {

class ItemAsset;
class Player;

// More that may be in something, besides what its place has to give.
class IAdditionalDrops {
 public:
  virtual ~IAdditionalDrops() = default;
  virtual std::vector<engine::Ref<ItemAsset>> Roll(const Player& player) = 0;
};

// Takes them in, and asks them whenever it gives something out.
class IDropper {
 public:
  virtual ~IDropper() = default;
  virtual void AddDrops(IAdditionalDrops& drops) = 0;
};

}  // namespace game
