// Kills the game while a workbench of the smith improves or crafts an item. Either all of this must
// be saved, or nothing of it.
#include "game/items/equipment/EquipmentItem.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/Table.h"
#include "game/ui/character/CharCanvasManager.h"
#include "tests/game/KilledHero.h"
#include "tests/game/trade/Fingers.h"

namespace game {
namespace {

class KilledAtTheSmith : public KilledHero {
 protected:
  KilledAtTheSmith() {
    Bag().Wallet().AddCurrency(CurrencyType::Gold, 1'000'000);
    Bag().Wallet().AddCurrency(CurrencyType::Crystals, 1'000'000);
  }
};

TEST_F(KilledAtTheSmith, Benches) {
  auto sword = std::dynamic_pointer_cast<EquipmentItem>(Give("items/gear/10/sword_epic"));
  sword->DealDamage(40);
  sword->SetEnchant(2);
  Give("items/resources/magic_substance", 5000);
  player->Levels().SetLvl(20);
  for (const char* panel : {"RepairPanel", "DisenchantPanel", "UpgradePanel", "DowngradePanel"}) {
    SCOPED_TRACE(panel);
    auto& bench = CharCanvasManager::Instance()->OpenPanel<Workbench>(panel);
    bench.Object().GetInChildren<ItemHolder>()->TrySetItem(sword);
    const int before = kills;
    ExpectAtomic([&] { bench.Work(); });
    EXPECT_GT(kills, before + 3);
    bench.ResetAll();
  }
}

TEST_F(KilledAtTheSmith, Enchantments) {
  auto sword = std::dynamic_pointer_cast<EquipmentItem>(Give("items/gear/10/sword_epic"));
  auto& bench = CharCanvasManager::Instance()->OpenPanel<Workbench>("EnchantPanel");
  const auto places = bench.Object().GetAllInChildren<ItemHolder>();
  places[0]->TrySetItem(sword);
  places[1]->TrySetItem(Give("items/resources/chance_stone", 9));
  // The sword's enchantment before the attempt. With 6, the attempt succeeds, and with 12 it fails.
  for (int step : {6, 12}) {
    SCOPED_TRACE(step);
    sword->SetEnchant(step);
    const int before = kills;
    ExpectAtomic([&] { bench.Work(); });
    EXPECT_GT(kills, before + 3);
    bench.FinishAnimation();
  }
}

TEST_F(KilledAtTheSmith, Recipes) {
  player->Levels().SetLvl(20);
  auto& bench = CharCanvasManager::Instance()->OpenPanel<CraftingUI>("CraftPanel");
  bench.Open(*assets.Get<Table>("recipes/smith"));
  for (const char* thing : {"ore", "wood", "rock", "fang", "magic_substance"}) {
    Give(std::string("items/resources/") + thing, 500);
  }
  for (int i = 0; i < 3; ++i) Give("items/gear/10/sword_common");
  // Tab 0 has recipes for equipment, tab 2 for random equipment, and tab 4 for three pieces that
  // become one.
  for (int tab : {0, 2, 4}) {
    SCOPED_TRACE(tab);
    ChooseRecipe(bench, tab, 0);
    FillPlaces(bench, Bag());
    const int before = kills;
    ExpectAtomic([&] { bench.Work(); });
    EXPECT_GT(kills, before + 3);
  }
}

TEST_F(KilledAtTheSmith, Upgrades) {
  const auto ring = Give("items/gear/5/ring_rare");
  Give("items/resources/ore", 50);
  Give("items/resources/magic_dust", 50);
  ExpectAtomic([&] { JewelleryUpgrader::Instance()->TryUpgrade(ring, *player); });
  EXPECT_GT(kills, 3);
}

}  // namespace
}  // namespace game
