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

// What the ChestWindow needs to know about a chest.
struct ChestEventArgs {
  std::vector<ItemAssetInfo> PossibleDrops;
  std::vector<ItemAssetInfo> PricesInfo;
  // Opens the chest. Returns false if that isn't possible, for example because the hero has no
  // keys.
  std::function<bool()> InteractAction;
};

// A chest that the hero opens with keys. A saved random seed determines the contents, so the player
// can't change them by loading the game again. The items go straight into the inventory.
class LockedChest : public engine::Component {
 public:
  // Shows the ChestWindow, in which the player decides whether to open the chest.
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
