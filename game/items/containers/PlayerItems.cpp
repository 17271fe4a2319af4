/*
 * Builds a player's item containers when they are first asked for, and keeps them for the life of
 * the component. Join stores the character id, from which the keys of the bag and the personal
 * storage are made, so it must run before either is used. The shared storage has a fixed key
 * without an id, which makes it the same for all heroes.
 */
#include "game/items/containers/PlayerItems.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(PlayerItems);

namespace {

// Inventory and SaveInventory both use this key, so the bag saved for a new hero is the one loaded
// later.
const SaveKey inventoryKey("Inventory", SaveKey::Kind::ListFile);
const SaveKey walletKeys[] = {{"Gold", SaveKey::Kind::Number},
                              {"Crystals", SaveKey::Kind::Number},
                              {"Orbs", SaveKey::Kind::Number},
                              {"GoldPersonalStorage", SaveKey::Kind::Number},
                              {"CrystalsPersonalStorage", SaveKey::Kind::Number},
                              {"OrbsPersonalStorage", SaveKey::Kind::Number}};

// Makes the expansions of a container. Their ids are "idBeginning" followed by 1, 2, 3 and so on.
// "inARow" is how many expansions cost the same: with 4, each of the first four costs the first
// price, each of the next four the second price.
std::vector<CapacityExpansion> MakeExpansions(const std::string& idBeginning, int inARow,
                                              std::initializer_list<int> crystalPrices) {
  std::vector<CapacityExpansion> expansions;
  for (int price : crystalPrices) {
    for (int i = 0; i < inARow; ++i) {
      // The number runs on across prices. With 4 in a row, the fifth expansion is the first at the
      // second price, and its id ends in 5.
      std::string id = idBeginning + std::to_string(expansions.size() + 1);
      expansions.push_back({id, {CurrencyType::Crystals, price}});
    }
  }
  return expansions;
}

// Writes whyFalse only when it refuses the item.
bool AcceptUnbound(const Item& item, std::string& whyFalse) {
  bool accepted = !item.IsBoundOrContainsBoundElements();
  if (!accepted) whyFalse = Localize("ItemIsBound");
  return accepted;
}

}  // namespace

PlayerItems& PlayerItems::Of(Player& player) {
  if (auto* items = player.Object().Get<PlayerItems>()) return *items;
  auto& added = player.Object().Add<PlayerItems>();
  // Sets the id at once, so that the caller can ask for a container straight away.
  added.Join(player);
  return added;
}

void PlayerItems::Join(Player& player) { id = player.Id(); }

void PlayerItems::OnFocus(bool focused) {
  // Doesn't wait for the end of the frame, since the game can be killed while it is in the
  // background.
  if (!focused) SavedItemList::SaveAllDirty();
}

ItemContainer& PlayerItems::Inventory() {
  if (!inventory) {
    inventory = std::make_unique<ItemContainer>(
        48, inventoryKey.Of(id), id, CharacterKey(id, "InventoryExtensions"),
        MakeExpansions("inv_exp_", 1, {10'000, 25'000, 50'000, 100'000}));
  }
  return *inventory;
}

ItemContainer& PlayerItems::PersonalStorage() {
  if (!personalStorage) {
    // Seven prices with four expansions each make 28: p_stor_exp_1 to p_stor_exp_4 cost 10,000
    // crystals each, and p_stor_exp_28 costs 150,000.
    personalStorage = std::make_unique<ItemContainer>(
        72, CharacterKey(id, "PersonalStorage"), "PersonalStorage" + id,
        CharacterKey(id, "PersonalStorageExtensions"),
        MakeExpansions("p_stor_exp_", 4,
                       {10'000, 25'000, 50'000, 75'000, 100'000, 125'000, 150'000}));
  }
  return *personalStorage;
}

void PlayerItems::SaveInventory(const std::string& characterId, const SavedItemList::Items& items) {
  // The temporary list registers itself, and must save before its destructor removes it again at
  // the end of this statement. Save also writes all other lists that are dirty.
  SavedItemList(inventoryKey.Of(characterId), [&] { return items; }).Save();
}

ItemContainer& PlayerItems::SharedStorage() {
  if (!sharedStorage) {
    sharedStorage = std::make_unique<ItemContainer>(72, "Storage", "Storage");
    // Other heroes can take items from here, so bound items must stay out.
    sharedStorage->AddLimitation(AcceptUnbound);
  }
  return *sharedStorage;
}

}  // namespace game
