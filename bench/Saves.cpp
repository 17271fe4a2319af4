// Measures how long it takes to make a backup copy of everything that twelve heroes with full
// chests own. Also measures the longest frame meanwhile, because the menu stands still for that
// time.
#include "bench/Ratio.h"
#include "engine/App.h"
#include "engine/content/Template.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "game/Program.h"
#include "game/characters/actors/Player.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"
#include "game/core/services/CloudServicesData.h"
#include "game/items/CharacterConfig.h"
#include "game/items/StartingKit.h"
#include "game/items/containers/PlayerItems.h"

namespace {

using Clock = std::chrono::steady_clock;

double SecondsSince(Clock::time_point begin) {
  return std::chrono::duration<double>(Clock::now() - begin).count();
}

// Sets up a whole game in an empty folder and fills it with twelve heroes. The members initialize
// in the order of their declaration: "app" must come before "assets", which refers to a system of
// the app's world. Both exist before the constructor's body runs.
struct Heroes {
  Heroes() : app(MakeOptions()) {
    game::SaveSystem::SetFolder(folder);
    engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
    app.world.Get<engine::Physics>().SetLayers(
        *assets.Get<engine::PhysicsLayers>("physics/layers"));
    for (const char* key : {"core/catalogue", "presentation/files", "characters/files",
                            "effects/files", "items/files", "loot/files"}) {
      // The cast to a reference throws std::bad_cast if an asset can't be initialized this way, so
      // a wrong key ends the benchmark instead of being skipped.
      dynamic_cast<game::IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
    }
    assets.Get<game::GameSettings>("core/settings")->Initialize();
    assets.Get<engine::Template>("core/managers")->Create();
    for (int i = 0; i < 12; ++i) MakeOne(i);
  }

  // Runs before "app" is constructed, hence static. It must delete the folder at this point,
  // because the constructor of App already opens the settings store inside it. Saves from an
  // earlier run would otherwise add to what is measured.
  static engine::App::Options MakeOptions() {
    std::filesystem::remove_all(folder);
    auto options = game::Program::Options("/");
    options.headless = true;
    options.folders.data = folder;
    return options;
  }

  // The numbers 0 to 11 give the names "Hero A" to "Hero L".
  void MakeOne(int number) {
    game::CharacterDatabase::SelectChar(game::CreateCharacter(
        *assets.Get<game::CharacterConfig>("characters/classes/warrior_config"),
        "Hero " + std::string(1, static_cast<char>('A' + number))));
    auto& hero = assets.Get<engine::Template>("characters/players/warrior")->Create();
    auto& items = game::PlayerItems::Of(*hero.Get<game::Player>());
    const game::ItemAssetInfo sword(assets.Get<game::ItemAsset>("items/gear/20/sword_legendary"),
                                    1);
    // Each container is filled on its own until it accepts no further sword, so the amount follows
    // from the capacity of the containers and not from a number here.
    for (game::ItemContainer* each : {&items.Inventory(), &items.PersonalStorage()}) {
      while (each->CanBeAdded(sword.GetItemInstance().get())) {
        each->ForceAddItem(sword.GetItemInstance());
      }
    }
    app.Frame(0.02, false);
    hero.Destroy();
    app.Frame(0.02, false);
  }

  // Runs frames until the task is done. Returns the duration of the longest frame.
  template <class T>
  double Await(const engine::Task<T>& task) {
    // Only the time inside Frame counts. The result is 0 if the task was done from the start,
    // because then no frame runs.
    double longest = 0;
    while (!task.IsDone()) {
      const auto begin = Clock::now();
      app.Frame(0.02, false);
      longest = std::max(longest, SecondsSince(begin));
    }
    return longest;
  }

  // Static, so that MakeOptions and the constructor can use it independently of the order of the
  // other members.
  static inline const auto folder = std::filesystem::temp_directory_path() / "quillmor_heroes";
  engine::App app;
  engine::Assets& assets = app.world.Get<engine::Assets>();
};

}  // namespace

int main() {
  Heroes heroes;
  auto begin = Clock::now();
  auto populated = game::CloudServicesData::Populate();
  double longest = heroes.Await(populated);
  auto packed = game::CloudServicesData::Pack(populated.Result());
  // Both steps share one maximum, so a slow frame in either of them counts.
  longest = std::max(longest, heroes.Await(packed));
  const std::string copy = packed.Result();
  std::printf("a copy of %zu KB\n", copy.size() / 1024);
  // The time runs from before Populate until here, so it includes both tasks but not the creation
  // of the heroes.
  bench::Print("seconds to copy twelve heroes with full chests", SecondsSince(begin), 3);
  bench::Print("ms of the longest frame meanwhile", longest * 1000, 100);
  begin = Clock::now();
  game::CloudServicesData::Unpack(copy).SetCurrentData();
  // This frame belongs to the measured time, so that work which the restored data causes in the
  // next frame counts as well.
  heroes.app.Frame(0.02, false);
  bench::Print("seconds to restore them", SecondsSince(begin), 3);
  return bench::result;
}
