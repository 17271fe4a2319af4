/*
 * Runs one balance table in a windowless copy of the game. FindTable turns a command line option
 * into a function, and Print prepares what that function needs: an app whose data and saves go to
 * a temporary folder, the settings and registries, and a fixed random seed. The table then prints
 * to standard output, and the folder is deleted. The loot table is defined here; the others come
 * from their own headers.
 */
#include "game/devtools/tables/Tables.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "game/characters/actors/Player.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"
#include "game/devtools/tables/Experience.h"
#include "game/devtools/tables/Fights.h"
#include "game/devtools/tables/Progression.h"
#include "game/devtools/tables/Resources.h"
#include "game/devtools/tables/Smith.h"
#include "game/devtools/tables/Trade.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/foundation/Rarity.h"
#include "game/loot/DropManager.h"
#include "game/world/locations/LocationAsset.h"

namespace game {
namespace {

// Loads the same registries as the game's start-up, in the same order.
void LoadRegistries(engine::Assets& assets) {
  for (const char* key : {"core/catalogue", "presentation/files", "characters/files",
                          "effects/files", "items/files", "recipes/upgrader", "loot/files"}) {
    // The cast is to a reference, so an asset without this interface throws std::bad_cast and
    // isn't silently left out.
    dynamic_cast<IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
  }
  assets.Get<GameSettings>("core/settings")->Initialize();
  assets.Get<engine::Template>("core/managers")->Create();
}

// Simulates 100,000 kills in each location at the average of its levels, and counts the finds by
// item type and rarity. The hero stays at level 5 throughout; only the rolls use the location's
// level.
void PrintLoot(engine::App& app) {
  constexpr int rolls = 100'000;
  Player& player = MakeHero(app, "warrior", 5);
  for (const auto& place : app.world.Get<engine::Assets>().GetAll<LocationAsset>("locations")) {
    DropTable table = place->GetTableFor(player);
    const int lvl = place->Lvls().GetAverage();
    std::map<std::string, std::map<int, int>> found;
    // Sorted by the rarity's value, which sets the order of the columns. Only rarities found in
    // this location get one.
    std::map<int, std::string> rarities;
    for (int i = 0; i < rolls; ++i) {
      for (const auto& asset :
           table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
        ++found[asset->GetLocalizedItemType()][asset->Rarity()->Value()];
        rarities[asset->Rarity()->Value()] = asset->Rarity()->Name();
      }
    }
    if (found.empty()) continue;
    std::printf("%s, level %d: in an hour of %d kills\n\n%-24s", place->Id().c_str(), lvl,
                killsAnHour, "");
    for (const auto& [value, name] : rarities) std::printf("%11s", name.c_str());
    for (const auto& [type, amounts] : found) {
      // Cutting the name to 23 bytes leaves at least one space in the 24-character column.
      std::printf("\n%-24s", type.substr(0, 23).c_str());
      for (const auto& [value, name] : rarities) {
        const auto each = amounts.find(value);
        const double count = each == amounts.end() ? 0 : each->second;
        // 500 finds in 100,000 rolls give 500 * 400 / 100,000 = 2.00 an hour. The count is a
        // double, so fractions survive the division.
        std::printf("%11.2f", count * killsAnHour / rolls);
      }
    }
    std::printf("\n\n%d gold and %.0f crystals besides\n\n",
                DropManager::GetGoldAmount(1, lvl) * killsAnHour,
                DropManager::GetCrystalsAmount(1, lvl) * killsAnHour);
  }
}

// Turns a function that doesn't need the options into a PrintTable.
template <void (*print)(engine::App&)>
void Only(engine::App& app, const engine::App::Options&) {
  // The function is a template argument, so each table gets a plain function of its own whose
  // address fits PrintTable.
  print(app);
}

}  // namespace

PrintTable FindTable(std::string_view option) {
  struct Option {
    std::string_view name;
    PrintTable print;
  };
  static constexpr Option options[] = {
      {"--balance", &Only<PrintBalance>},
      {"--growth", &Only<PrintGrowth>},
      {"--progression", &Only<PrintProgression>},
      {"--loot", &Only<PrintLoot>},
      {"--trade", &Only<PrintTrade>},
      {"--resources", &PrintResources},
      {"--smith", &Only<PrintSmith>},
      {"--levels", &Only<PrintExperience>},
      {"--new-levels", &Only<PrintExperienceTable>},
  };
  // Compares the whole option, so "--level" doesn't find "--levels".
  const auto found = std::ranges::find(options, option, &Option::name);
  return found == std::end(options) ? nullptr : found->print;
}

int Print(PrintTable table, engine::App::Options options) {
  namespace fs = std::filesystem;
  // The process id keeps runs at the same time out of each other's folders. An id can come round
  // again, so leftovers are removed first.
  const fs::path folder =
      fs::temp_directory_path() / ("quillmor-tables-" + std::to_string(getpid()));
  fs::remove_all(folder);
  options.headless = true;
  options.folders.data = folder;
  {
    // The block destroys the app before the folder is deleted, so files that it writes while it
    // ends are removed too.
    engine::App app(options);
    auto& assets = app.world.Get<engine::Assets>();
    // Has to come before the table runs, because MakeHero creates characters.
    SaveSystem::SetFolder(folder);
    engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
    app.world.Get<engine::Physics>().SetLayers(
        *assets.Get<engine::PhysicsLayers>("physics/layers"));
    LoadRegistries(assets);
    // The same content gives the same numbers on every run, so a difference comes from a change.
    // Seeding after the registries are loaded keeps random draws during loading from shifting the
    // results.
    engine::SeedSharedRandom(1);
    table(app, options);
  }
  fs::remove_all(folder);
  return 0;
}

}  // namespace game
