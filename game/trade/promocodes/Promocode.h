// What a code that the player types can bring.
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
  // For the player, translated already.
  std::string Message;
  // Others like those that the player got, to be shown.
  Items ReceivedItems;

  bool HasMessage() const { return !Message.empty(); }
  bool HasItems() const { return !ReceivedItems.empty(); }
};

// Gives new items of each of them. What finds no room waits for some.
ApplyCallback GiveItems(Player& user, const std::vector<ItemAssetInfo>& infos);

// An entry of the list of codes. It doesn't say what the code is, only tells it when it sees it.
struct RemotePromocode {
  // How items stand in the list.
  struct ItemData {
    std::string id;
    int amount = 0;
    int lvl = 0;  // 0 for the item's own

    // Empty when this game doesn't know such an item.
    ItemAssetInfo GetAssetInfo() const;
    static void Describe(engine::Description<ItemData>& d);
  };

  std::string hash;
  std::vector<ItemData> itemsData;

  // Without any that this game doesn't know.
  std::vector<ItemAssetInfo> GetItems() const;
  // Wrong for a code of which this game knows no item: a newer one may.
  ApplyCallback TryUse(Player& user) const;

  static void Describe(engine::Description<RemotePromocode>& d);
};

}  // namespace game
