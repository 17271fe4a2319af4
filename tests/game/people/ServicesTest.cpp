// Tests what NPCs offer: the exchange of unique items, and shops.
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/Dates.h"
#include "game/people/InteractAction.h"
#include "game/people/Npc.h"
#include "game/people/services/UniqueExchanger.h"
#include "game/trade/benches/UniqueExchangePanel.h"
#include "game/world/decorations/LocationDecorations.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/spawners/WanderingMerchantSpawner.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"
#include "tests/game/trade/BenchTest.h"

namespace game {
namespace {

class Exchange : public BenchTest {
 protected:
  static constexpr const char* coin = "items/resources/collectors_coin";

  UniqueExchanger* exchanger =
      assets.Get<engine::Template>("people/wren")->Create().Get<UniqueExchanger>();
};

TEST_F(Exchange, UniqueGearIsPaidByItsRarity) {
  std::vector<std::shared_ptr<Item>> items;
  int worth = 0;
  for (const auto& asset : assets.GetAll<ItemAsset>("items/unique")) {
    items.push_back(Give(asset->key));
    ItemAssetInfo price;
    ASSERT_TRUE(exchanger->CanBeExchanged(*items.back(), price)) << asset->key;
    worth += price.Amount();
  }
  ASSERT_FALSE(items.empty());
  auto plain = Give("items/gear/1/sword_epic");
  // Items from the story exist only once, so the exchanger doesn't take them.
  for (const auto& asset : assets.GetAll<ItemAsset>("items/keepsakes")) {
    items.push_back(Give(asset->key));
  }
  const auto keepsake = items.back();
  items.push_back(plain);
  auto& sockets = dynamic_cast<EquipmentItem&>(*items.front()).GemContainer();
  sockets.TryAddSocket();
  sockets.Sockets()[0].TryInsertItem(Make("items/gems/ruby_epic"));
  exchanger->TryExchange(*player, items);
  EXPECT_EQ(Has(coin), worth);
  EXPECT_EQ(Has("items/gems/ruby_epic"), 1);
  EXPECT_TRUE(Bag().Contains(*plain));
  EXPECT_TRUE(Bag().Contains(*keepsake));
  EXPECT_FALSE(Bag().Contains(*items.front()));
  exchanger->TryExchange(*player, {plain});
  EXPECT_EQ(Has(coin), worth);
}

TEST_F(Exchange, TheWorkbenchTakesOnlyWhatTheNpcBuys) {
  auto& panel = OpenBench<UniqueExchangePanel>("UniqueExchangePanel");
  // The raven is legendary, so it is worth more than the other two items.
  const auto raven = Give("items/unique/gold_raven");
  EXPECT_FALSE(Put(raven)) << "no NPC takes it yet";
  exchanger->Interact(*player);
  EXPECT_FALSE(Put(Give("items/gear/1/sword_epic")));
  EXPECT_EQ(warnings.Last(), Localize("OnlyUniques"));
  EXPECT_FALSE(Put(Give("items/keepsakes/late_boots")));
  EXPECT_EQ(warnings.Last(), Localize("NoQuestUniques"));
  raven->SetLocked(true);
  EXPECT_FALSE(Put(raven));
  EXPECT_EQ(warnings.Last(), Localize("ItemIsLocked"));
  raven->SetLocked(false);
  EXPECT_FALSE(CanWork());

  const auto boots = Give("items/unique/runners");
  EXPECT_TRUE(Put(raven) && Put(boots, 4) && Put(Give("items/unique/light_bow"), 9));
  EXPECT_EQ(Text("Price"), "60 ");
  EXPECT_TRUE(CanWork());
  // Before pressing the button, the player can take all items back.
  panel.ResetAll();
  EXPECT_FALSE(CanWork() || raven->Blocked());
  EXPECT_TRUE(Put(raven) && Put(boots, 1));
  panel.Work();
  panel.Work();
  EXPECT_EQ(Has(coin), 55);
  EXPECT_FALSE(Bag().Contains(*raven) || Bag().Contains(*boots));
  Run(2);
  EXPECT_FALSE(CanWork());

  const auto bow = Bag().FindItems(*assets.Get<ItemAsset>("items/unique/light_bow")).at(0);
  EXPECT_TRUE(Put(bow));
  CharCanvasManager::Instance()->Close();
  Run(0.5);
  EXPECT_FALSE(bow->Blocked());
}

// Rebecca must stop offering decorations when all are bought: otherwise her shop would open without
// any products.
TEST_F(RealGameTest, RebeccaOffersDecorationsUntilAllAreBought) {
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(2);
  const auto offers = [this] {
    return std::ranges::any_of(In<Npc>("Rebecca").GetVisibleActions(), [](const auto* each) {
      return each->InteractableData().Name == Localize("Decorations");
    });
  };
  for (const char* price : {"herb", "wood", "ore", "rock"}) {
    Give(std::string("items/resources/") + price, 20);
  }
  Give("items/currencies/gold", 5000);
  auto& decorations = In<LocationDecorations>("Decorations");
  for (IDecorationEntry* each : decorations.DecorationEntries()) {
    EXPECT_TRUE(offers());
    EXPECT_TRUE(decorations.TryUnlock(*each, *player));
  }
  EXPECT_FALSE(offers());
}

// The merchant Rupert is in the crypt on every visit, because the player's bag fills up quickly
// there.
TEST_F(RealGameTest, RupertWaitsInTheCrypt) {
  for (int visit = 0; visit < 2; ++visit) {
    SaveSystem::SaveTime(CurrentTime() - 1, "LastWanderingMerchantSpawnedTime");
    Travel("crypt");
    EXPECT_EQ(In<WanderingMerchantSpawner>("Wanderer").Object().GetAllInChildren<Npc>().size(), 1u);
  }
}

TEST_F(RealGameTest, RupertComesToOldwoodNowAndThen) {
  // Returns whether the merchant appears. Tries often enough for the random chance to succeed.
  auto meetsHim = [&] {
    Travel("oldwood");
    auto& spawner = In<WanderingMerchantSpawner>("Wanderer");
    for (int i = 0; i < 50; ++i) spawner.TrySpawn();
    Run(0.5);
    const auto people = spawner.Object().GetAllInChildren<InteractAction>();
    for (auto* each : people) EXPECT_TRUE(each->CanBeUsed());
    return people.size() == 4;  // one action to sell him items, and three shops
  };
  constexpr const char* lastTime = "LastWanderingMerchantSpawnedTime";
  SaveSystem::SaveTime(0, lastTime);
  EXPECT_TRUE(meetsHim());
  EXPECT_FALSE(meetsHim());
  // A negative number stands for a saved time in the future: the clock was ahead when the time was
  // saved.
  for (int ago : {910, -1'000'000}) {
    SaveSystem::SaveTime(CurrentTime() - ago, lastTime);
    EXPECT_TRUE(meetsHim());
  }
}

}  // namespace
}  // namespace game
