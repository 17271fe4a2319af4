// What takes one thing for another, in the middle of which the game is killed.
#include <typeindex>

#include "game/core/SavedRecords.h"
#include "game/effects/assets/EffectData.h"
#include "game/interface/character/CharCanvasManager.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/Enchanter.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/screens/GemInsertionUI.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/Workbench.h"
#include "game/presentation/interface/windows/PopupWindow.h"
#include "game/world/chests/LockedChest.h"
#include "tests/game/KilledHero.h"

namespace game {

class KilledInTheMiddle : public KilledHero {
 protected:
  void MakeRich() {
    for (CurrencyType each : {CurrencyType::Gold, CurrencyType::Crystals, CurrencyType::Orbs}) {
      Bag().Wallet().AddCurrency(each, 1'000'000);
    }
  }
  std::shared_ptr<EquipmentItem> GiveGear(const std::string& key) {
    return std::dynamic_pointer_cast<EquipmentItem>(Give(key));
  }
  // What the player is asked about.
  void Agree() {
    for (auto* popup : app.world.scene.FindAll<PopupWindow>()) popup->Click();
  }
};

// Those of later kinds, too.
TEST_F(KilledInTheMiddle, ButtonsOfItems) {
  player->Levels().SetLvl(100);
  std::set<std::pair<std::type_index, std::string>> seen;
  for (const auto& asset : ItemFiles::Instance()->itemAssets) {
    auto item = asset->GetItemInstance();
    auto* active = dynamic_cast<IHasActions*>(item.get());
    if (!active) continue;
    item->SetAmount(5);
    Bag().ForceAddItem(item, false);
    for (const auto& action : active->GetActionsData()) {
      if (!seen.insert({typeid(*item), action.Name}).second) continue;
      SCOPED_TRACE(asset->Id() + ", " + action.Name);
      KeepsTogether([&] { action.Action(*player); });
    }
    Bag().RemoveItem(*item);
  }
  EXPECT_GT(kills, 100);
}

TEST_F(KilledInTheMiddle, Meals) {
  auto apples = Give("items/food/apple", 2);
  Run(0.1);
  dynamic_cast<IHasActions&>(*apples).GetActionsData()[0].Action(*player);
  Run(0.1);
  auto effects = LoadList<EffectData>(CharacterKey(player->Id(), "ActiveEffects"));
  ASSERT_EQ(effects.size(), 1u) << "eaten, and nothing to show for it";
}

// Whatever somebody works on, with whatever thing he takes.
TEST_F(KilledInTheMiddle, Workbenches) {
  MakeRich();
  const auto things = {Give("items/gear/20/torso_epic"), Give("items/unique/bloodlust_boots"),
                       Give("items/gems/ruby_rare", 9), Give("items/resources/wood", 99)};
  for (auto* bench : app.world.scene.FindAll<Workbench>(true)) {
    CharCanvasManager::Instance()->OpenPanel(bench->Object().name);
    Run(0.1);
    for (const auto& thing : things) {
      for (auto* holder : bench->Object().GetAllInChildren<ItemHolder>(true)) {
        holder->TrySetItem(thing);
      }
      SCOPED_TRACE(bench->Object().name + ", " + thing->Name());
      KeepsTogether([&] { bench->Work(); });
      bench->ResetAll();
    }
  }
}

TEST_F(KilledInTheMiddle, Sockets) {
  MakeRich();
  auto sword = GiveGear("items/gear/1/sword_epic");
  auto& bench = CharCanvasManager::Instance()->OpenPanel("GemInsertionPanel");
  bench.GetInChildren<ItemHolder>()->TrySetItem(sword);
  Run(0.1);
  auto& socket = *bench.Find("Sockets/Gem1")->Get<ItemSocketUI>();
  auto touch = [&] {
    socket.OnPointerClick({});
    Agree();
  };
  KeepsTogether(touch);
  touch();
  ASSERT_EQ(sword->GemContainer().Sockets().size(), 1u);
  ASSERT_TRUE(sword->GemContainer().Sockets()[0].TryInsertItem(Give("items/gems/ruby_rare")));
  KeepsTogether(touch);
  touch();
  EXPECT_FALSE(sword->GemContainer().Sockets()[0].InsertedItem());
}

TEST_F(KilledInTheMiddle, Cards) {
  MakeRich();
  auto torso = GiveGear("items/gear/20/torso_epic");
  auto card = std::dynamic_pointer_cast<CardItem>(Give("items/cards/bear", 2));
  std::string message;
  auto enchant = [&] {
    EXPECT_TRUE(Enchanter::Enchant(*player, torso.get(), card.get(), message));
  };
  KeepsTogether(enchant);
  enchant();
  KeepsTogether([&] { EXPECT_TRUE(Enchanter::Disenchant(*player, torso.get())); });
}

TEST_F(KilledInTheMiddle, Room) {
  MakeRich();
  KeepsTogether([&] { EXPECT_TRUE(Bag().TryBuyNextExpansion(*player)); });
  auto& storage = PlayerItems::Of(*player).PersonalStorage();
  KeepsTogether([&] { EXPECT_TRUE(storage.TryBuyNextExpansion(*player)); });
  KeepsTogether([&] { storage.PutAllItemsFrom(Bag(), Bag().GetItems()); });
}

TEST_F(KilledInTheMiddle, LockedChests) {
  Give("items/resources/old_key");
  KeepsTogether([&] { EXPECT_TRUE(In<LockedChest>("GraveChest").TryOpen(*player)); });
}

}  // namespace game
