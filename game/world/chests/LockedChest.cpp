/*
 * A chest with a price: Interact only fills the ChestWindow, and the window calls TryOpen when the
 * player clicks. TryOpen checks the price, rolls the loot from the saved seed, exchanges keys for
 * items and then moves the seed on.
 */
#include "game/world/chests/LockedChest.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/Seeds.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/LootTree.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/world/chests/ChestWindow.h"

namespace game {

ENGINE_CLASS(LockedChest);

void LockedChest::Describe(engine::Description<LockedChest>& d) {
  d.Needed("seedId", &LockedChest::seedId)
      .Needed("lootTable", &LockedChest::lootTable)
      .Field("pricesInfo", &LockedChest::pricesInfo)
      .Field("OpenedEvent", &LockedChest::OpenedEvent)
      .Method("Interact", &LockedChest::Interact);
}

void LockedChest::Interact(Player& client) {
  auto* window = UserInterface::GetWindow<ChestWindow>();
  if (!window) return;
  window->Open({lootTable->GetAllPossibleDrop(client.Lvl()), pricesInfo,
                [self = engine::Ref(this), player = engine::Ref(&client)] {
                  // The click comes later, when the chest or the player may be gone, so both
                  // references are checked first.
                  return self && player && self->TryOpen(*player);
                }});
}

bool LockedChest::TryOpen(Player& client) {
  constexpr int seedsApart = 33;
  if (opened) return false;
  ItemContainer& bag = PlayerItems::Of(client).Inventory();
  // This check comes before any change, so a failed attempt costs nothing and leaves the seed as
  // it was.
  if (!bag.HasItems(pricesInfo)) {
    GlobalEvents::CallWarning(Localize("NoKeys"));
    return false;
  }
  const int seed = Seeds::GetSeed(seedId);
  engine::SeededRandom random(Seeds::GenerateRandomSeed(seed));
  ItemContainer::Items items, copies;
  for (const auto& info : lootTable->GetItemAssets({client.Class(), random, client.Lvl()})) {
    items.push_back(info.GetItemInstance());
    // Cloned before the inventory takes the originals; the copies are only for the
    // CallItemsReceived message.
    copies.push_back(items.back()->Clone());
  }
  opened = true;
  // Remove the keys first: if the last key is used up, its slot in the inventory is free for the
  // loot.
  bag.TryRemoveItems(pricesInfo);
  bag.ForceAddItems(items);
  // Only a successful opening moves the seed, for example from 100 to 133, so the next roll starts
  // from another number.
  Seeds::SetSeed(seedId, seed + seedsApart);
  OpenedEvent();
  GlobalEvents::CallItemsReceived(copies, false);
  return true;
}

}  // namespace game
