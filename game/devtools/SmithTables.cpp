/*
 * Prints two tables for balancing the economy: the supply and demand of resources, and the price
 * of repairs after a death. Three passes fill one shared map, Uses, each writing its own fields of
 * Use: AddFinds simulates drops, AddSources reads the loot of monsters and things, and AddRecipes
 * collects the amounts that recipes need. PrintResources then prints the entries of the resources.
 * A hero must exist before it is called, because the drop tables are made for Player::Current().
 */
#include "game/devtools/SmithTables.h"

#include <algorithm>
#include <cstdio>
#include <map>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/EnemyLoot.h"
#include "game/trade/recipes/JewelleryUpgrader.h"
#include "game/trade/recipes/RecipeBase.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/resources/WorldResource.h"

namespace game {
namespace {

// Converts chances per kill into amounts per hour, and gold per kill into gold per minute.
constexpr int killsAnHour = 400;

struct Use {
  float found = 0;   // in an hour, where there is most of it
  std::string from;  // and besides
  int recipes = 0;
  int least = 0, most = 0;

  // Widens the range from least to most by one ingredient. Amounts of 3, 1 and 5 give 3 recipes,
  // least 1 and most 5. The first amount must set least directly, or the initial 0 would stay the
  // minimum.
  void Wanted(int amount) {
    if (amount <= 0) return;
    least = recipes == 0 ? amount : std::min(least, amount);
    most = std::max(most, amount);
    ++recipes;
  }
};
using Uses = std::map<const ItemAsset*, Use>;

// Rolls each location's table at its average level and keeps the best location's hourly rate, not
// the sum of all. An item found 200 times in 40,000 rolls gives 200 * 400 / 40,000 = 2 an hour.
void AddFinds(engine::Assets& assets, Uses& uses) {
  constexpr int rolls = 40'000;
  for (const auto& place : assets.GetAll<LocationAsset>("locations")) {
    DropTable table = place->GetTableFor(*Player::Current());
    const int lvl = place->Lvls().GetAverage();
    std::map<const ItemAsset*, int> counts;
    for (int i = 0; i < rolls; ++i) {
      for (const auto& asset :
           table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
        ++counts[asset.Get()];
      }
    }
    for (const auto& [asset, count] : counts) {
      float& found = uses[asset].found;
      found = std::max(found, static_cast<float>(count) * killsAnHour / rolls);
    }
  }
}

// Creates each monster and thing for a moment, because the loot is read from the components of a
// live object. Each object is destroyed and a frame is run before the next one is created.
void AddSources(engine::App& app, Uses& uses) {
  auto& assets = app.world.Get<engine::Assets>();
  for (const std::string& key : assets.KeysBelow("characters/monsters")) {
    const auto monster = assets.Get<engine::Template>(key);
    // Keys that give no template are passed over.
    if (!monster) continue;
    engine::SceneObject& object = monster->CreateAt({400, 0});
    if (auto* loot = object.Get<EnemyLoot>()) {
      for (const Drop& drop : loot->Drops()) {
        char text[64];
        // Only the part of the key after its last slash is shown: characters/monsters/goblin
        // becomes goblin. Text that doesn't fit into the buffer is cut off.
        std::snprintf(text, sizeof(text), "%s %.0f%%, ", key.substr(key.rfind('/') + 1).c_str(),
                      drop.chance);
        uses[drop.itemBase.Get()].from += text;
      }
    }
    object.Destroy();
    app.Frame(0.02, false);
  }
  for (const char* thing : {"herb", "log", "ore_rock"}) {
    const auto made = assets.Get<engine::Template>(std::string("locations/things/") + thing);
    engine::SceneObject& object = made->CreateAt({400, 0});
    const ItemAssetInfo& resource = object.GetInChildren<WorldResource>(true)->Resource();
    uses[resource.Asset()].from +=
        std::string(thing) + " " + std::to_string(resource.Amount()) + ", ";
    object.Destroy();
    app.Frame(0.02, false);
  }
}

void AddRecipes(engine::Assets& assets, Uses& uses) {
  for (const auto& recipe : assets.GetAll<RecipeBase>("recipes")) {
    for (const auto& each : recipe->GetIngredients()) {
      // Entries of a recipe that aren't an Ingredient name no single asset to count here, so they
      // are skipped.
      auto* ingredient = dynamic_cast<const Ingredient*>(each.get());
      if (ingredient) uses[ingredient->Asset()].Wanted(ingredient->RequiredAmount());
    }
  }
  for (const auto& recipe : assets.GetAll<UpgradeRecipe>("recipes")) {
    for (const ItemAssetInfo& each : recipe->IngredientAssets()) {
      uses[each.Asset()].Wanted(each.Amount());
    }
  }
}

// Mending what one death wears off, in minutes of ordinary kills.
void PrintDeaths() {
  std::printf("\nWhat a death costs, in minutes of play\n\n%-12s", "");
  constexpr int lvls[] = {1, 10, 20, 50, 100, 150, 200};
  for (int lvl : lvls) std::printf("%7d", lvl);
  for (const char* rarity : {"common", "rare", "epic", "legendary"}) {
    std::printf("\n%-12s", rarity);
    for (int lvl : lvls) {
      float price = 0;
      for (const char* line : {"sword", "shield", "helmet", "torso", "pants", "gauntlets",
                               "pauldrons", "boots", "ring", "amulet"}) {
        const auto item = ItemFiles::Instance()
                              ->TryGetItemBase(std::string(line) + "_1_" + rarity)
                              ->GetItemInstance();
        auto& gear = dynamic_cast<EquipmentItem&>(*item);
        // The level and the damage must be set before the price is read, since the price is meant
        // for a piece of this level that has lost 10.
        gear.SetLvl(lvl);
        gear.DealDamage(10);
        price += gear.GetRepairPrice();
      }
      // Whole numbers, rounded down: 10 gold a kill gives 10 * 400 / 60 = 66 a minute. The max
      // below keeps a result of 0 from becoming a divisor.
      const int goldAMinute = DropManager::GetGoldAmount(1, lvl) * killsAnHour / 60;
      std::printf("%7.1f", price / static_cast<float>(std::max(goldAMinute, 1)));
    }
  }
  std::printf("\n");
}

}  // namespace

void PrintResources(engine::App& app) {
  auto& assets = app.world.Get<engine::Assets>();
  Uses uses;
  AddFinds(assets, uses);
  AddSources(app, uses);
  AddRecipes(assets, uses);
  std::printf("%-24s %-9s %-20s %s\n\n", "", "an hour", "wanted by recipes", "comes besides from");
  for (const auto& asset : assets.GetAll<ItemAsset>("items/resources")) {
    // A resource that no pass has met gets an empty Use here, and so shows 0.0 and "-". Entries
    // for items outside items/resources stay in the map but aren't printed.
    const Use& use = uses[asset.Get()];
    const std::string wanted = use.recipes == 0 ? "-"
                                                : std::to_string(use.recipes) + " for " +
                                                      std::to_string(use.least) + " to " +
                                                      std::to_string(use.most);
    std::printf("%-24s %-9.1f %-20s %s\n", asset->Name().c_str(), use.found, wanted.c_str(),
                use.from.c_str());
  }
  PrintDeaths();
}

}  // namespace game
