// The base class for tests with a new hero, made from the game's own content files. There is no
// location and no user interface.
#pragma once

#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/CharacterConfig.h"
#include "game/items/StartingKit.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "tests/game/RealContent.h"

namespace game {

class RealHeroTest : public RealContentTest {
 protected:
  explicit RealHeroTest(const std::string& characterClass = "warrior") {
    PrepareFight();
    assets.Get<Localization>("core/localization")->Initialize();
    CharacterDatabase::SelectChar(CreateCharacter(
        *assets.Get<CharacterConfig>("characters/classes/" + characterClass + "_config"), "Ivo"));
    player = assets.Get<engine::Template>("characters/players/" + characterClass)
                 ->CreateAt({0, 20})
                 .Get<Player>();
    GlobalEvents::WarningEvent.Add(&warnings, &Warnings::Add);
    Run(0.1);
  }

  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 50); ++i) app.Frame(0.02, false);
  }
  ItemContainer& Bag() { return PlayerItems::Of(*player).Inventory(); }

  std::shared_ptr<ItemInstance> Make(const std::string& key, int amount = 1) {
    return ItemAssetInfo(assets.Get<ItemAsset>(key), amount).GetItemInstance();
  }
  // Creates an item and puts it into the hero's bag.
  std::shared_ptr<ItemInstance> Give(const std::string& key, int amount = 1) {
    auto item = Make(key, amount);
    Bag().ForceAddItem(item);
    return item;
  }
  std::shared_ptr<EquipmentItem> GiveGear(const std::string& key) {
    return std::dynamic_pointer_cast<EquipmentItem>(Give(key));
  }
  int Has(const std::string& key) { return Bag().GetAmount(*assets.Get<ItemAsset>(key)); }

  // Presses the button with this name that the bag offers for the item, such as "Open".
  void Press(const std::shared_ptr<ItemInstance>& item, const std::string& button) {
    for (const auto& action : dynamic_cast<IHasActions&>(*item).GetActionsData()) {
      if (action.Name == button) return action.Action(*player);
    }
    ADD_FAILURE() << item->Name() << " has no button " << button;
  }

  // Records the warnings that are shown to the player.
  struct Warnings : engine::Tracked {
    std::vector<std::string> texts;
    void Add(const std::string& text, const engine::Color&) { texts.push_back(text); }
    std::string Last() { return texts.empty() ? "" : texts.back(); }
  } warnings;
  Player* player = nullptr;
};

}  // namespace game
