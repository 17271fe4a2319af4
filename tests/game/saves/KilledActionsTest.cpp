// Tests actions that exchange one thing for another, such as gold for an item. If the game is
// killed in the middle, the whole action must be saved or nothing of it.
#include <typeindex>

#include "game/characters/actors/MobCharacter.h"
#include "game/core/SavedRecords.h"
#include "game/effects/assets/EffectData.h"
#include "game/items/ItemFiles.h"
#include "game/items/ItemTraits.h"
#include "game/items/equipment/Enchanter.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/CardItem.h"
#include "game/items/screens/GemInsertionUI.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/Workbench.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/world/chests/Chest.h"
#include "game/world/chests/LockedChest.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/LocationWindow.h"
#include "tests/game/KilledHero.h"

namespace game {

// With SavedThing and SavedPile, the tests read from the save files which objects a location has
// saved, and which loot lies on its ground.
struct SavedThing {
  std::string id, sd;
  static void Describe(engine::Description<SavedThing>& d) {
    d.Field("id", &SavedThing::id).Field("sd", &SavedThing::sd);
  }
};
struct SavedPile {
  std::string item;
  CurrencyType currency{};
  int amount = 0;
  static void Describe(engine::Description<SavedPile>& d) {
    d.Field("item", &SavedPile::item)
        .Field("currency", &SavedPile::currency)
        .Field("amount", &SavedPile::amount);
  }
};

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
  // Confirms all popups that are open.
  void Agree() {
    for (auto* popup : app.world.scene.FindAll<PopupWindow>()) popup->Click();
  }
};

// Presses each button that an item can have. New kinds of items are tested automatically.
TEST_F(KilledInTheMiddle, ButtonsOfItems) {
  player->Levels().SetLvl(100);
  std::set<std::pair<std::type_index, std::string>> seen;
  for (const auto& asset : ItemFiles::Instance()->itemAssets) {
    auto item = asset->GetItemInstance();
    auto* active = dynamic_cast<IHasActions*>(item.get());
    if (!active) continue;
    item->SetAmount(5);
    Bag().ForceAddItem(item);
    for (const auto& action : active->GetActionsData()) {
      if (!seen.insert({typeid(*item), action.Name}).second) continue;
      SCOPED_TRACE(asset->Id() + ", " + action.Name);
      ExpectAtomic([&] { action.Action(*player); });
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
  ASSERT_EQ(effects.size(), 1u) << "the meal is gone, but its effect wasn't saved";
}

// Uses every workbench with several items.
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
      ExpectAtomic([&] { bench->Work(); });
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
  ExpectAtomic(touch);
  touch();
  ASSERT_EQ(sword->GemContainer().Sockets().size(), 1u);
  ASSERT_TRUE(sword->GemContainer().Sockets()[0].TryInsertItem(Give("items/gems/ruby_rare")));
  ExpectAtomic(touch);
  touch();
  EXPECT_FALSE(sword->GemContainer().Sockets()[0].InsertedItem());
}

TEST_F(KilledInTheMiddle, Cards) {
  MakeRich();
  auto torso = GiveGear("items/gear/20/torso_epic");
  auto card = std::dynamic_pointer_cast<CardItem>(Give("items/cards/bear", 2));
  std::string message;
  auto enchant = [&] { EXPECT_TRUE(Enchanter::Enchant(torso.get(), card.get(), message)); };
  ExpectAtomic(enchant);
  enchant();
  ExpectAtomic([&] { EXPECT_TRUE(Enchanter::Disenchant(*player, torso.get())); });
}

TEST_F(KilledInTheMiddle, ContainerExpansions) {
  MakeRich();
  ExpectAtomic([&] { EXPECT_TRUE(Bag().TryBuyNextExpansion(*player)); });
  auto& storage = PlayerItems::Of(*player).PersonalStorage();
  ExpectAtomic([&] { EXPECT_TRUE(storage.TryBuyNextExpansion(*player)); });
  ExpectAtomic([&] { storage.PutAllItemsFrom(Bag(), Bag().GetItems()); });
}

// If the game is killed while the hero opens a chest, the loot must still be in the chest, on the
// ground or in the bag.
class KilledAtAChest : public KilledInTheMiddle,
                       public testing::WithParamInterface<std::pair<const char*, const char*>> {};

TEST_P(KilledAtAChest, KeepsItsLoot) {
  const auto& [journey, name] = GetParam();
  Travel(journey);
  Chest& chest = In<Chest>(name);
  GoTo(chest.Object().Position());
  Run(1);
  const std::string where = LocationManager::Instance()->CurrentLocation()->Asset().Id();
  auto count = [&](const Texts& saved) {
    int money = std::stoi(saved.at("Gold" + player->Id()));
    std::size_t things = 0;
    Envelope<SavedThing> place;
    const std::string key = CharacterKey(player->Id(), "Location_" + where) + ", a file";
    if (saved.contains(key)) ReadRecord(saved.at(key), place);
    for (const auto& [id, text] : place.Objects) {
      if (id != "$loot") continue;
      Envelope<SavedPile> lying;
      ReadRecord(text, lying);
      for (const auto& [item, currency, amount] : lying.Objects) {
        if (currency == CurrencyType::Gold) money += amount;
        things += !item.empty();
      }
    }
    return std::pair(money, things);
  };
  auto open = [&] {
    EXPECT_TRUE(chest.TryOpen());
    Run(2);
  };
  const auto before = count(Saved());
  const auto image = Image();
  Folders left;
  Play(open, &left);
  const auto after = count(Saved());
  Restore(image);
  EXPECT_GT(after.first, before.first);
  EXPECT_GE(after.second, before.second);
  int write = 0;
  for (const Texts& saved : Begin(left)) {
    const auto found = count(saved);
    ASSERT_TRUE(found == before || found == after)
        << "killed before write " << write << ": " << found.first << " gold, " << found.second
        << " things";
    ++write;
  }
}
INSTANTIATE_TEST_SUITE_P(In, KilledAtAChest,
                         testing::Values(std::pair{"oldwood", "TreeChest"},
                                         std::pair{"field", "Treasure"},
                                         std::pair{"workings", "Chest"}));

// Traveling by map takes some seconds. The map is used up only at the end. If the game is killed
// before that, the player must still have the map.
TEST_F(KilledInTheMiddle, Maps) {
  auto map = Give("items/maps/old_map");
  dynamic_cast<IHasActions&>(*map).GetActionsData()[0].Action(*player);
  UserInterface::GetWindow<LocationWindow>()->OnClick();
  Run(0.1);
  EXPECT_EQ(Has("items/maps/old_map"), 1);
  Run(3);
  EXPECT_EQ(Has("items/maps/old_map"), 0);
}

// Saving takes time. So during a fight the game must not save after each hit, but only when
// something has changed that must be kept.
TEST_F(KilledInTheMiddle, LongFightsSaveOnlyNowAndThen) {
  struct Counter : engine::Tracked {
    int count = 0;
    void Add() { ++count; }
  } commits;
  Travel("oldwood");
  SaveSystem::Settings().Committed.Add(&commits, &Counter::Add);
  constexpr int seconds = 30;
  const auto wolf = assets.Get<engine::Template>("characters/monsters/direwolf");
  for (int second = 0; second < seconds; ++second) {
    auto& monster = *wolf->CreateAt(player->Object().Position()).Get<MobCharacter>();
    Run(0.9);
    monster.Stats().health.AbsoluteKill();
    Run(0.1);
  }
  EXPECT_GT(commits.count, 0);
  EXPECT_LT(commits.count, seconds * 2);
}

TEST_F(KilledInTheMiddle, LockedChests) {
  Give("items/resources/old_key");
  ExpectAtomic([&] { EXPECT_TRUE(In<LockedChest>("GraveChest").TryOpen(*player)); });
}

}  // namespace game
