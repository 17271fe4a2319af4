#include "game/devtools/tables/Resources.h"

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <map>

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/Purposes.h"
#include "game/devtools/tables/Trade.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/money/CurrencyItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/EnemyLoot.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/resources/WorldResource.h"

namespace game {
namespace {

// How many plants, logs and rocks of each kind a player gathers in an hour.
constexpr int gatheredAnHour = 10;

// Calculates how much of each item a hero of one level gets in an hour.
class Hour {
 public:
  Hour(engine::App& ownApp, const std::vector<std::filesystem::path>& content, int ownLvl)
      : app(ownApp), lvl(ownLvl) {
    const ItemFiles& files = *ItemFiles::Instance();
    amounts[files.GoldItemBase.Get()] = DropManager::GetGoldAmount(1, lvl) * killsAnHour;
    amounts[files.CrystalItemBase.Get()] = DropManager::GetCrystalsAmount(1, lvl) * killsAnHour;
    AddFinds();
    AddMonsters(content);
    AddGathered();
  }

  double Of(const ItemAsset& asset) const {
    const auto found = amounts.find(&asset);
    return found == amounts.end() ? 0 : found->second;
  }

 private:
  // Adds the loot of killed monsters. Assumes for each item that the player is in the location
  // where it drops most, and that the player melts all gear.
  void AddFinds() {
    constexpr int rolls = 20'000;
    constexpr double share = static_cast<double>(killsAnHour) / rolls;
    std::map<const ItemAsset*, double> best;
    for (const auto& place : app.world.Get<engine::Assets>().GetAll<LocationAsset>("locations")) {
      DropTable table = place->GetTableFor(*Player::Current());
      std::map<const ItemAsset*, double> here;
      for (int i = 0; i < rolls; ++i) {
        for (const auto& asset :
             table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
          here[asset.Get()] += share;
          const auto item = DropManager::Make(*asset, lvl);
          auto* gear = dynamic_cast<EquipmentItem*>(item.get());
          if (!gear) continue;
          const ItemAssetInfo rest = gear->GetMeltResource();
          here[rest.Asset()] += rest.Amount() * share;
        }
      }
      for (const auto& [asset, amount] : here) best[asset] = std::max(best[asset], amount);
    }
    for (const auto& [asset, amount] : best) amounts[asset] += amount;
  }

  void AddMonsters(const std::vector<std::filesystem::path>& content) {
    const std::map<std::string, double> shares = GetShares(content);
    ForEachOf("characters/monsters", [&](const std::string& key, engine::SceneObject& object) {
      auto* loot = object.Get<EnemyLoot>();
      const auto share = shares.find(key);
      if (!loot || share == shares.end()) return;
      for (const Drop& drop : loot->Drops()) {
        amounts[drop.itemBase.Get()] += drop.chance / 100 * killsAnHour * share->second;
      }
    });
  }

  // Returns for each kind of monster its share among all monsters of a location. Uses the location
  // in which this share is highest. To count the monsters, searches the location's content file for
  // their names.
  std::map<std::string, double> GetShares(const std::vector<std::filesystem::path>& content) const {
    auto& assets = app.world.Get<engine::Assets>();
    std::map<std::string, double> shares;
    for (const std::string& place : assets.KeysBelow("locations")) {
      std::string text;
      for (const auto& folder : content) {
        std::ifstream file(folder / (place + ".json"), std::ios::binary);
        text.append(std::istreambuf_iterator<char>(file), {});
      }
      std::map<std::string, double> counts;
      double all = 0;
      for (const std::string& key : assets.KeysBelow("characters/monsters")) {
        const std::string name = '"' + key + '"';
        for (auto at = text.find(name); at != text.npos; at = text.find(name, at + 1)) {
          ++counts[key], ++all;
        }
      }
      // Some files define only a section of a location and name few monsters. Divide by at least
      // this number, or a rare monster would seem frequent there.
      constexpr int wholePlace = 20;
      for (const auto& [key, count] : counts) {
        shares[key] = std::max(shares[key], count / std::max<double>(all, wholePlace));
      }
    }
    return shares;
  }

  void AddGathered() {
    ForEachOf("locations/things", [this](const std::string&, engine::SceneObject& object) {
      auto* resource = object.GetInChildren<WorldResource>(true);
      if (!resource) return;
      const ItemAssetInfo& each = resource->Resource();
      amounts[each.Asset()] += each.Amount() * gatheredAnHour;
    });
  }

  template <class Function>
  void ForEachOf(const char* folder, Function look) {
    auto& assets = app.world.Get<engine::Assets>();
    for (const std::string& key : assets.KeysBelow(folder)) {
      const auto made = assets.Get<engine::Template>(key);
      if (!made) continue;
      engine::SceneObject& object = made->CreateAt({400, 0});
      look(key, object);
      object.Destroy();
      app.Frame(0.02, false);
    }
  }

  engine::App& app;
  int lvl;
  std::map<const ItemAsset*, double> amounts;
};

std::string List(const std::set<std::string>& names) {
  constexpr std::size_t maxNames = 4;
  std::string text;
  std::size_t count = 0;
  for (const std::string& name : names) {
    if (count++ == maxNames)
      return text + " and " + std::to_string(names.size() - maxNames) + " more";
    text += (text.empty() ? "" : ", ") + name;
  }
  return text.empty() ? "-" : text;
}

void PrintThings(engine::App& app, const std::vector<std::filesystem::path>& content) {
  auto& assets = app.world.Get<engine::Assets>();
  const Purposes purposes(assets, content);
  const Hour early(app, content, 20), late(app, content, 100);
  std::printf("%-34s%10s%10s  %-70s %s\n\n", "In an hour at level", "20", "100", "from", "for");
  for (const auto& asset : assets.GetAll<ItemAsset>("items")) {
    // Skip gear and gems: they have hundreds of variants that differ only by their numbers.
    if (asset->key.starts_with("items/gear/") || asset->key.starts_with("items/gems/")) continue;
    const Purpose& purpose = purposes.All().at(asset.Get());
    std::printf("%-34s%10.1f%10.1f  %-70s %s\n", asset->key.substr(6).c_str(), early.Of(*asset),
                late.Of(*asset), List(purpose.sources).c_str(), List(purpose.uses).c_str());
  }
}

}  // namespace

void PrintResources(engine::App& app, const engine::App::Options& options) {
  MakeHero(app, "warrior", 20);
  PrintThings(app, options.content);
  PrintDeaths(app);
}

}  // namespace game
