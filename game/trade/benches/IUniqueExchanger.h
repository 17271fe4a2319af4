#pragma once

#include <memory>
#include <vector>

namespace game {

class Item;
class Player;
struct ItemAssetInfo;

// An NPC who takes unique gear and pays with a currency of its own. Implementations must also be
// engine::Tracked, because the UniqueExchangePanel refers to them by an engine::Ref.
class IUniqueExchanger {
 public:
  virtual ~IUniqueExchanger() = default;

  // Whether this exchanger refuses the item although it may be unique, because a quest asks for it.
  virtual bool IsExcluded(const Item& item) const = 0;
  // False for items that aren't exchanged. Otherwise price gets what the item is worth.
  virtual bool CanBeExchanged(const Item& item, ItemAssetInfo& price) const = 0;
  // Takes all of these items that can be exchanged, and pays for them. The other items stay with
  // the player.
  virtual void TryExchange(Player& player, const std::vector<std::shared_ptr<Item>>& items) = 0;
};

}  // namespace game
