#pragma once

#include <memory>
#include <vector>

namespace game {

class Item;
class Player;
struct ItemAssetInfo;

// Somebody who takes unique gear for a currency of their own. Also Tracked.
class IUniqueExchanger {
 public:
  virtual ~IUniqueExchanger() = default;

  // Never taken, though it may be unique: somebody else asks for it.
  virtual bool IsExcluded(const Item& item) const = 0;
  // What it is worth, if it is taken at all.
  virtual bool CanBeExchanged(const Item& item, ItemAssetInfo& price) const = 0;
  // Those that can be; the others stay.
  virtual void TryExchange(Player& player, const std::vector<std::shared_ptr<Item>>& items) = 0;
};

}  // namespace game
