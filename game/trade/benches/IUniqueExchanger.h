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

  // True for items that this exchanger never takes, because a quest asks for them.
  virtual bool IsExcluded(const Item& item) const = 0;
  // Returns false for an item that this exchanger doesn't take. Otherwise sets price to what the
  // exchanger pays for the item.
  virtual bool CanBeExchanged(const Item& item, ItemAssetInfo& price) const = 0;
  // Takes those of the items that can be exchanged, and pays for them. The others stay with the
  // player.
  virtual void TryExchange(Player& player, const std::vector<std::shared_ptr<Item>>& items) = 0;
};

}  // namespace game
