// Measures a frame in which an item and the money of a full storage change and are saved. Compares
// it with only writing a file of the same size.
#include "bench/Ratio.h"
#include "engine/content/Describe.h"
#include "engine/device/Files.h"
#include "engine/device/KeyValueStore.h"
#include "engine/time/World.h"
#include "game/core/SaveSystem.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/kinds/ResourceItem.h"

int main() {
  auto folder = std::filesystem::temp_directory_path() / "quillmor_bench";
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  engine::World world;
  world.Add<engine::KeyValueStore>(folder / "settings");
  game::SaveSystem::SetFolder(folder);

  // The record of this item is about as long as that of a piece of gear.
  game::ResourceItemBase gear;
  engine::FromJson("{\"id\":\"" + std::string(600, 'g') + "\",\"stackable\":false}", gear);
  game::ItemFiles files;
  files.itemAssets.push_back(&gear);
  files.Initialize();
  game::ItemContainer storage(240, "Storage", "Storage");
  for (game::ItemSlot& slot : storage.Slots()) slot.SetItem(gear.GetItemInstance());
  auto& settings = world.Get<engine::KeyValueStore>();
  settings.SyncToDisk();

  std::string text = *engine::ReadFile(folder / "Storage.qvx");
  double baseline = bench::Seconds([&] { engine::WriteFile(folder / "bare", text); });
  game::Item& changing = *storage.Slots()[100].Item();
  double saved = bench::Seconds([&] {
    changing.SetLocked(!changing.Locked());
    storage.Wallet().AddCurrency(game::CurrencyType::Gold, 1);
    settings.Flush();
  });
  std::printf("%zu bytes in %.2f ms\n", text.size(), saved * 1000);
  bench::PrintRatio("saving a full storage of gear : a bare write of the same bytes", saved,
                    baseline, 2);
  return bench::result;
}
