// Measures what it costs to open a full bag, to turn its page, and to open a shop with as many
// items. Each result is a multiple of the time for a frame in which the bag is open and doesn't
// change. At 60 frames a second, there is about a thousand times as much time for each frame. So a
// player notices nothing while the results are well below a thousand.
#include <fstream>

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
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"
#include "game/items/CharacterConfig.h"
#include "game/items/StartingKit.h"
#include "game/items/containers/PlayerItems.h"
#include "game/presentation/widgets/choices/PageButtons.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/shops/FixedShop.h"
#include "game/trade/shops/ShopUI.h"
#include "game/ui/GameUI.h"
#include "game/ui/character/CharCanvasManager.h"

namespace {

// Writes a content file for a shop that sells 120 different pieces of gear.
void WriteShop(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  std::ofstream file(folder / "large_shop.json");
  file << R"({"$class": "FixedShop", "name": "RobertsStall", "products": [)";
  int count = 0;
  for (const char* lvl : {"1", "5", "10", "15", "20"}) {
    for (const char* rarity : {"common", "rare", "epic", "legendary"}) {
      for (const char* piece : {"sword", "shield", "helmet", "boots", "ring", "bow"}) {
        file << (count++ ? "," : "") << R"({"itemBase": "items/gear/)" << lvl << "/" << piece << "_"
             << rarity
             << R"(", "itemBasePrice": {"itemBase": "items/currencies/gold", "amount": 9}})";
      }
    }
  }
  file << "]}";
}

}  // namespace

int main() {
  const auto folder = std::filesystem::temp_directory_path() / "quillmor_bench";
  std::filesystem::remove_all(folder);
  auto options = game::Program::Options("/");
  options.headless = true;
  options.folders.data = folder;
  options.content.push_back(folder / "content");
  WriteShop(options.content.back());
  engine::App app(options);
  auto& assets = app.world.Get<engine::Assets>();
  game::SaveSystem::SetFolder(folder);
  engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
  app.world.Get<engine::Physics>().SetLayers(*assets.Get<engine::PhysicsLayers>("physics/layers"));
  for (const char* key : {"core/catalogue", "presentation/files", "characters/files",
                          "effects/files", "items/files", "loot/files"}) {
    dynamic_cast<game::IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
  }
  assets.Get<game::GameSettings>("core/settings")->Initialize();
  assets.Get<game::Localization>("core/localization")->Initialize();
  assets.Get<engine::Template>("core/managers")->Create();
  game::CharacterDatabase::SelectChar(game::CreateCharacter(
      *assets.Get<game::CharacterConfig>("characters/classes/warrior_config"), "Ivo"));
  auto& player =
      *assets.Get<engine::Template>("characters/players/warrior")->Create().Get<game::Player>();
  auto& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<game::GameUI>()->Initialize(player);

  auto& bag = game::PlayerItems::Of(player).Inventory();
  const game::ItemAssetInfo sword(assets.Get<game::ItemAsset>("items/gear/20/sword_legendary"), 1);
  while (bag.CanBeAdded(sword.GetItemInstance().get())) {
    bag.ForceAddItem(sword.GetItemInstance());
  }

  auto& screens = *game::CharCanvasManager::Instance();
  auto frame = [&app] { app.Frame(0.02, false); };
  screens.OpenBag();
  for (int i = 0; i < 50; ++i) frame();
  const double atRest = bench::Seconds(frame);
  auto& pages = *hud.Find("Screen/Character/Inventory/Foot/Pages")->Get<game::PageButtons>();
  const double turning = bench::Seconds([&] {
    pages.CurrentPage() == 1 ? pages.ShowNext() : pages.ShowPrevious();
    frame();
  });
  const double opening = bench::Seconds([&] {
    screens.Object().SetActive(false);
    frame();
    screens.OpenBag();
    frame();
  });
  screens.Close();
  frame();
  auto& shopWindow = *game::UserInterface::GetWindow<game::ShopUI>();
  auto& shop = *assets.Get<game::FixedShop>("large_shop");
  auto openShop = [&] {
    shopWindow.Open(shop);
    frame();
    shopWindow.Close();
    frame();
  };
  const auto begin = std::chrono::steady_clock::now();
  openShop();
  const std::chrono::duration<double> first = std::chrono::steady_clock::now() - begin;
  const double again = bench::Seconds(openShop);
  std::printf("%.4f ms for a frame without a change\n", atRest * 1000);
  bench::PrintRatio("a frame in which a full bag turns its page : one without a change", turning,
                    atRest, 100);
  bench::PrintRatio("two frames in which it closes and opens : one without a change", opening,
                    atRest, 200);
  bench::PrintRatio("two frames in which a shop with 120 items opens and closes : one without",
                    again, atRest, 1000);
  // When the shop is opened for the first time, all its tiles are created. That should take less
  // than one frame at 60 frames a second, so that players notice no delay.
  bench::Print("ms that it takes for the first time", first.count() * 1000, 1000.0 / 60);
  return bench::result;
}
