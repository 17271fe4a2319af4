// The promo codes that a player can type, and what they give.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class Item;
class Player;

ENGINE_ENUM(ApplyResult, int, None, Wrong, Used, Success, Other);

struct ApplyCallback {
  using Items = std::vector<std::shared_ptr<Item>>;

  ApplyResult Result = ApplyResult::None;
  // The text to show to the player, already translated.
  std::string Message;
  // Copies of the received items, for the window that shows them. The items themselves are in the
  // bag.
  Items ReceivedItems;

  bool HasMessage() const { return !Message.empty(); }
  bool HasItems() const { return !ReceivedItems.empty(); }
};

// Creates the given items and puts them into the player's bag. Items that don't fit into the bag
// wait until there is room.
ApplyCallback GiveItems(Player& user, const std::vector<ItemAssetInfo>& infos);

// An entry in the list of promo codes. It has only a hash of the code, so that nobody can read
// codes out of the list.
struct RemotePromocode {
  // An item that the code gives, as the list of promo codes describes it.
  struct ItemData {
    std::string id;
    int amount = 0;
    int lvl = 0;  // 0 to keep the level of the item's asset

    // Empty if this version of the game has no item of that id.
    ItemAssetInfo GetAssetInfo() const;
    static void Describe(engine::Description<ItemData>& d);
  };

  std::string hash;
  std::vector<ItemData> itemsData;

  // The items that the code gives, without those that this version of the game doesn't have.
  std::vector<ItemAssetInfo> GetItems() const;
  // Gives the items to the player. Returns Wrong if this version of the game has none of them: then
  // the code doesn't count as used, and a newer version may accept it.
  ApplyCallback TryUse(Player& user) const;

  static void Describe(engine::Description<RemotePromocode>& d);
};

}  // namespace game
