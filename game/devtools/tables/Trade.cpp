/*
 * Expresses prices as the minutes a hero has to play for them. GetIncome estimates an hour's
 * earnings at one level by rolling a location's drop table. Table collects these incomes once, one
 * for each column, and prints the header; Row then calls a function for every column, and Gold
 * builds on Row to divide a price by the whole income. PrintTrade and PrintDeaths choose the rows.
 */
#include "game/devtools/tables/Trade.h"

#include <cstdio>
#include <functional>
#include <string>
#include <vector>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropTable.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/trade/shops/RandomShop.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/mechanisms/CrystalTotem.h"

namespace game {

// 300 gold, 500 from sales and 20 crystals make 300 + 500 + 20 * 10 = 1000. Substance is left out,
// because the gear it would come from is already counted as sold.
double Income::All() const { return gold + sold + crystals * goldForACrystal; }

Income GetIncome(engine::App& app, Player& hero, int lvl) {
  constexpr int rolls = 20'000;
  // Levels 1 to 6 use the first place, 7 to 11 the second, and everything from 12 up the third.
  const char* place = lvl < 7    ? "locations/fernhollow"
                      : lvl < 12 ? "locations/crypt"
                                 : "locations/oldwood";
  DropTable table = app.world.Get<engine::Assets>().Get<LocationAsset>(place)->GetTableFor(hero);
  // Each roll stands for 400 / 20,000 = 0.02 kills, so a find that sells for 50 adds 1 gold an
  // hour.
  const double share = static_cast<double>(killsAnHour) / rolls;
  // Gold and crystals are calculated for one kill and multiplied. The two zeros are "sold" and
  // "substance", which the loop adds up.
  Income income{lvl, static_cast<double>(DropManager::GetGoldAmount(1, lvl) * killsAnHour), 0,
                DropManager::GetCrystalsAmount(1, lvl) * killsAnHour, 0};
  for (int i = 0; i < rolls; ++i) {
    for (const auto& asset :
         table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
      const auto item = DropManager::Make(*asset, lvl);
      income.sold += MerchantUI::GetSellingPrice(*item) * share;
      auto* gear = dynamic_cast<EquipmentItem*>(item.get());
      // Only gear can be melted; for other items the cast gives null.
      if (gear) income.substance += gear->GetMeltResource().Amount() * share;
    }
  }
  return income;
}

namespace {

class Table {
 public:
  explicit Table(engine::App& app) : hero(MakeHero(app, "warrior", 1)) {
    std::printf("%-36s", "");
    for (int lvl : {1, 5, 10, 15, 20, 30, 45, 60, 100, 150, 200}) {
      // The rows share these incomes, so their minutes can be compared with each other within a
      // column.
      columns.push_back(GetIncome(app, hero, lvl));
      std::printf("%8d", lvl);
    }
    std::printf("\n");
  }
  // The table created its hero and removes it again. Pass a Table by reference, as AddDeaths does:
  // a copy would destroy the same hero a second time.
  ~Table() { hero.Object().Destroy(); }

  using Cell = std::function<double(const Income&)>;
  void Row(const std::string& name, const char* format, const Cell& value) {
    std::printf("\n%-36s", name.c_str());
    for (const Income& income : columns) {
      // The value may depend on the current player, so the hero gets the column's level before the
      // function is called.
      hero.Levels().SetLvl(income.lvl);
      // The format must take one double and be 8 characters wide to stay under the header.
      std::printf(format, value(income));
    }
  }
  // Adds a row for something that costs gold. The row shows how many minutes a hero has to play to
  // earn the price, if the hero sells all finds.
  void Gold(const std::string& name, const Cell& price) {
    // A price of 250 at an income of 1000 an hour gives 250 / 1000 * 60 = 15.0 minutes.
    Row(name, "%8.1f", [&](const Income& income) { return price(income) / income.All() * 60; });
  }

 private:
  Player& hero;
  std::vector<Income> columns;
};

// A death is priced as the repair of one piece for each of the warrior's lines, after 10 damage to
// each.
void AddDeaths(Table& table) {
  for (const char* rarity : {"common", "uncommon", "rare", "epic", "legendary"}) {
    table.Gold(std::string("a death, all ") + rarity, [&](const Income& income) {
      double price = 0;
      for (const std::string& line : GearLinesOf(Class::Warrior)) {
        const auto piece = MakeGear(line, rarity, income.lvl);
        piece->DealDamage(10);
        price += piece->GetRepairPrice();
      }
      return price;
    });
  }
}

}  // namespace

void PrintDeaths(engine::App& app) {
  // Printed before the table is created, because Table's constructor already prints the line of
  // levels.
  std::printf("\nIn minutes of play, at level\n\n");
  Table table(app);
  AddDeaths(table);
  std::printf("\n");
}

void PrintTrade(engine::App& app) {
  auto& assets = app.world.Get<engine::Assets>();
  Table table(app);
  table.Row("gold an hour", "%8.0f", [](const Income& income) { return income.gold; });
  table.Row("all finds sold", "%8.0f", [](const Income& income) { return income.sold; });
  table.Row("crystals, 10 gold each", "%8.0f",
            [](const Income& income) { return income.crystals; });
  table.Row("substance, gear melted", "%8.0f",
            [](const Income& income) { return income.substance; });
  std::printf("\n\nIn minutes of play\n");
  table.Gold("what a fountain gives", [](const Income& income) {
    // This is a gift and not a cost: the row shows how much play it replaces, with its crystals
    // converted to gold.
    return CrystalTotem::CrystalsAt(income.lvl) * goldForACrystal;
  });
  AddDeaths(table);

  const auto ash = assets.Get<RandomShop>("shops/ash");
  const auto wanderer = assets.Get<RandomShop>("shops/wanderer");
  for (const char* rarity : {"rare", "epic", "legendary"}) {
    // Capturing the loop's variables by reference works because Row calls the function before it
    // returns and doesn't keep it.
    table.Gold(std::string("a helmet at Ash's, ") + rarity, [&](const Income& income) {
      return ash->GetProductPrice(*MakeGear("helmet", rarity, income.lvl));
    });
    // Calculate with the crystals that the hero finds: crystals can't be bought for gold.
    table.Row("  at the wanderer's, for crystals", "%8.1f", [&](const Income& income) {
      // A price of 30 at 20 crystals an hour takes 30 / 20 * 60 = 90 minutes.
      return wanderer->GetProductPrice(*MakeGear("helmet", rarity, income.lvl)) / income.crystals *
             60;
    });
  }
  for (int step : {2, 3, 4, 5}) {
    const auto recipe =
        assets.Get<RandomEquipmentRecipe>("recipes/cast/all/helmet_" + std::to_string(step));
    // The price is the same in every column, so only the income makes the minutes differ.
    table.Gold("one cast by the smith, step " + std::to_string(step),
               [&](const Income&) { return recipe->Price().Amount; });
    // Substance is paid besides the gold, so this is measured against the substance from an hour's
    // melted gear.
    table.Row("  its substance", "%8.1f", [&](const Income& income) {
      return recipe->GetSubstanceLvlAmount() / income.substance * 60;
    });
  }
  table.Row("five levels more, legendary", "%8.1f", [](const Income& income) {
    const auto piece = MakeGear("helmet", "legendary", income.lvl);
    return piece->GetLevelIncreasementPrice(5).Amount() / income.substance * 60;
  });
  table.Gold("its third socket", [](const Income& income) {
    return MakeGear("helmet", "legendary", income.lvl)->GetNextGemSocketPrice(3);
  });
  const auto deadly = assets.Get<LocationDifficulty>("locations/difficulties/deadly");
  table.Gold("entrance to a deadly place",
             [&](const Income&) { return deadly->EntranceFee().Amount(); });
  std::printf("\n");
}

}  // namespace game
