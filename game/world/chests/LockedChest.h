#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class LootTable;
class Player;

// What the player reads before a chest is opened.
struct ChestEventArgs {
  std::vector<ItemAssetInfo> PossibleDrops;
  std::vector<ItemAssetInfo> PricesInfo;
  // Whether it could be opened.
  std::function<bool()> InteractAction;
};

// A chest that takes keys. What is in it follows from a stored seed, and goes straight into the
// bag.
class LockedChest : public engine::Component {
 public:
  // Asks first, in the window for that.
  void Interact(Player& client);
  bool TryOpen(Player& client);

  static void Describe(engine::Description<LockedChest>& d);

 private:
  std::string seedId;
  engine::Ref<LootTable> lootTable;
  std::vector<ItemAssetInfo> pricesInfo;
  engine::AuthoredEvent<> OpenedEvent;
  bool opened = false;
};

}  // namespace game
