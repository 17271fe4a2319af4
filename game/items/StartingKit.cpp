/*
 * Gives heroes their first items in two separate ways. CreateCharacter saves the equipment and the
 * bag of a new hero under its id, without needing a Player object. StartingItemsGiver works on an
 * existing Player when its component starts, and remembers in the settings that it has dealt with
 * that hero. Both bind the items through MakeBound.
 */
#include "game/items/StartingKit.h"

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/items/CharacterConfig.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"

namespace game {
namespace {

std::shared_ptr<Item> MakeBound(const ItemAssetInfo& info) {
  auto item = info.GetItemInstance();
  item->SetBound(true);
  return item;
}

const SaveKey givenKey("StartingItemsGiven", SaveKey::Kind::Number);

// Gives the hero some items, once. Heroes that were created before these items existed get them
// too, if their level is still low.
class StartingItemsGiver : public engine::Component {
 public:
  static void Describe(engine::Description<StartingItemsGiver>& d) {
    d.Needed("player", &StartingItemsGiver::player)
        .Needed("itemAssets", &StartingItemsGiver::itemAssets);
  }

 protected:
  void Start() override {
    constexpr int highestLvl = 5;
    const std::string key = givenKey.Of(player->Id());
    if (SaveSystem::Settings().GetInt(key) > 0) return;
    // Level 5 still gets the items, level 6 doesn't.
    if (player->Lvl() <= highestLvl) {
      ItemContainer::Items items;
      for (const auto& asset : itemAssets) items.push_back(MakeBound({asset, 1}));
      // A full bag doesn't matter: items without room wait in the overflow container, so the flag
      // can be set right after this.
      PlayerItems::Of(*player).Inventory().ForceAddItems(items);
    }
    // Also set for heroes above the limit, so the level is checked only once per hero.
    SaveSystem::Settings().SetInt(key, 1);
  }

 private:
  engine::Ref<Player> player;
  std::vector<engine::Ref<ItemAsset>> itemAssets;
};
ENGINE_CLASS(StartingItemsGiver);

}  // namespace

std::string CreateCharacter(const CharacterConfig& config, const std::string& name) {
  // Must come first, because both saves below are filed under this id.
  const std::string id = CharacterDatabase::CreateChar(config.CharacterClass().Enum(), name);
  Equipment::Kit worn;
  for (const StartingEquipment& each : config.EquipmentItems()) {
    worn.emplace_back(each.slotType, MakeBound(each.assetInfo));
  }
  SavedItemList::Items bag;
  for (const ItemAssetInfo& each : config.InventoryItems()) bag.push_back(MakeBound(each));
  Equipment::SaveKit(id, worn);
  PlayerItems::SaveInventory(id, bag);
  return id;
}

}  // namespace game
