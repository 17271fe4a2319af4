/*
 * Prints balance tables from the command line by running the game's own rules in an unseen app.
 * FindTable turns an option into a function, and Print prepares the app, the assets and a
 * temporary save folder before calling it. The tables create real heroes, monsters and items, and
 * estimate averages from many random rolls. They rely on the order in Print: the registries must
 * be loaded before items are looked up or characters made.
 */
#include "game/devtools/Tables.h"

#include <cstdio>
#include <filesystem>
#include <map>

#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "engine/picture/text/TextSettings.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"
#include "game/devtools/SmithTables.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Rarity.h"
#include "game/items/CharacterConfig.h"
#include "game/items/ItemFiles.h"
#include "game/items/StartingKit.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/loot/DropManager.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/trade/shops/RandomShop.h"
#include "game/world/locations/LocationAsset.h"

namespace game {
namespace {

// These names are also parts of asset keys: "mage" leads to characters/classes/mage_config and
// characters/players/mage. A new entry needs both assets.
const std::vector<std::string> classes{"warrior", "mage", "archer", "rogue", "vagrant"};

// What the start-up of the game loads, in its order.
void LoadRegistries(engine::Assets& assets) {
  for (const char* key : {"core/catalogue", "presentation/files", "characters/files",
                          "effects/files", "items/files", "recipes/upgrader", "loot/files"}) {
    // An asset in this list must implement IInitializableAtStart; otherwise the cast to a
    // reference throws std::bad_cast.
    dynamic_cast<IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
  }
  assets.Get<GameSettings>("core/settings")->Initialize();
  assets.Get<engine::Template>("core/managers")->Create();
}

// Creates a new saved character and its hero in the world. The level is stored and the character
// selected before the template is created, so the database is ready when the hero appears. The
// caller gets a reference to an object that the world owns, and must destroy it before making the
// next hero if only one should exist.
Player& MakePlayer(engine::App& app, const std::string& characterClass, int lvl) {
  auto& assets = app.world.Get<engine::Assets>();
  const auto config =
      assets.Get<CharacterConfig>("characters/classes/" + characterClass + "_config");
  const std::string id = CreateCharacter(*config, characterClass);
  CharacterDatabase::SetLvl(id, lvl);
  CharacterDatabase::SelectChar(id);
  auto& player =
      *assets.Get<engine::Template>("characters/players/" + characterClass)->Create().Get<Player>();
  app.Frame(0.02, false);
  return player;
}

// Of all lines that fit, the piece of this rarity that one finds at that level.
void Wear(Player& player, int lvl, const std::string& rarity) {
  auto& worn = *player.Object().Get<Equipment>();
  // Pieces come in tiers of five levels, with 1 as the lowest: level 3 gives tier 1, level 7 gives
  // 7 / 5 * 5 = 5, and level 20 gives 20. The piece itself is still raised to the exact level.
  const int tier = lvl < 5 ? 1 : lvl / 5 * 5;
  auto make = [&](const std::string& line) {
    const std::string id = line + "_" + std::to_string(tier) + "_" + rarity;
    auto item = ItemFiles::Instance()->TryGetItemBase(id)->GetItemInstance();
    dynamic_cast<ILevelable&>(*item).SetLvl(lvl);
    return item;
  };
  // Both hands keep what the class began with, of another kind.
  for (ItemSlot& slot : worn.Slots()) {
    auto* instance = dynamic_cast<EquipmentItem*>(slot.Item().get());
    const std::string id = instance ? instance->ItemAsset().Id() : "";
    // The part of the id before the first underscore is the line, so a slot with sword_1_common
    // gets a sword of the new tier and rarity. A slot without equipment is emptied, which leaves
    // it free for the loop below.
    slot.SetItem(id.empty() ? nullptr : make(id.substr(0, id.find('_'))));
  }
  for (const char* line :
       {"helmet", "torso", "pants", "gauntlets", "pauldrons", "boots", "amulet"}) {
    auto item = make(line);
    for (ItemSlot& slot : worn.Slots()) {
      // Only a free slot is filled, so the pieces replaced above stay. The break puts each piece
      // into one slot at most; a piece that fits nowhere is dropped.
      if (slot.HasItem() || !slot.CanBePlaced(item.get(), false)) continue;
      slot.SetItem(item);
      break;
    }
  }
}

// How many ordinary blows it takes, on average.
float Blows(Character& from, Character& to) {
  // Damage is averaged over many blows because a single one may vary. With a maximum health of 120
  // and an average damage of 15, the result is 8. Dividing by the maximum, not the current health,
  // keeps the earlier tries out of the result.
  constexpr int tries = 400;
  float damage = 0;
  for (int i = 0; i < tries; ++i) {
    damage += Apply({&from, 1, AttackType::Melee, DamageType::Physic}, to).damage;
  }
  return to.Stats().health.MaxValue() / (damage / tries);
}

// Each cell of the table gets a new hero and a new goblin, so that neither wounds nor gear carry
// over from the cell before. "naked" empties all slots, "kit" keeps what the new character began
// with, and the other two names are rarities passed to Wear.
void PrintBalance(engine::App& app) {
  auto& assets = app.world.Get<engine::Assets>();
  std::printf("Plain blows to kill a monster of the same level / of the monster to die\n\n%-9s",
              "");
  const std::vector<int> lvls{1, 5, 10, 15, 20};
  for (int lvl : lvls) std::printf("%14s%2d", "level ", lvl);
  for (const std::string& characterClass : classes) {
    std::printf("\n");
    for (const char* gear : {"naked", "kit", "common", "epic"}) {
      std::printf("\n%-9s", gear == std::string("naked") ? characterClass.c_str() : "");
      std::printf("%-7s", gear);
      for (int lvl : lvls) {
        Player& player = MakePlayer(app, characterClass, lvl);
        if (gear == std::string("naked")) {
          for (ItemSlot& slot : player.Object().Get<Equipment>()->Slots()) slot.RemoveItem();
        } else if (gear != std::string("kit")) {
          Wear(player, lvl, gear);
        }
        auto& monster = *assets.Get<engine::Template>("characters/monsters/goblin")
                             ->CreateAt({200, 0})
                             .Get<MobCharacter>();
        monster.SetLvl(lvl);
        app.Frame(0.02, false);
        std::printf("%6.1f /%5.1f   ", Blows(player, monster), Blows(monster, player));
        monster.Object().Destroy();
        player.Object().Destroy();
        // A frame passes after both objects are destroyed, before the next pair is made.
        app.Frame(0.02, false);
      }
    }
  }
  std::printf("\n");
}

// Simulates the drops of each location at its average level, and prints a table of item types
// against rarities. The level 5 warrior serves only to obtain the drop tables.
void PrintLoot(engine::App& app) {
  constexpr int rolls = 100'000;
  constexpr int killsAnHour = 400;
  Player& player = MakePlayer(app, "warrior", 5);
  for (const auto& place : app.world.Get<engine::Assets>().GetAll<LocationAsset>("locations")) {
    DropTable table = place->GetTableFor(player);
    const int lvl = place->Lvls().GetAverage();
    std::map<std::string, std::map<int, int>> found;
    // Sorted by the rarity's value, which fixes the order of the columns. Only rarities that
    // dropped in this location get a column.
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
      // Cut to 23 characters so that a long type name still leaves a gap in its column of 24.
      std::printf("\n%-24s", type.substr(0, 23).c_str());
      for (const auto& [value, name] : rarities) {
        const auto each = amounts.find(value);
        const double count = each == amounts.end() ? 0 : each->second;
        // count is a double, so small rates survive: 30 finds give 30 * 400 / 100,000 = 0.12 an
        // hour.
        std::printf("%11.2f", count * killsAnHour / rolls);
      }
    }
    std::printf("\n\n%d gold and %.0f crystals besides\n\n",
                DropManager::GetGoldAmount(1, lvl) * killsAnHour,
                DropManager::GetCrystalsAmount(1, lvl) * killsAnHour);
  }
}

// What an hour earns, and what it buys.
void PrintTrade(engine::App& app) {
  constexpr int rolls = 20'000;
  constexpr int killsAnHour = 400;
  constexpr int pieces = 8;         // that one wears
  constexpr int lostInADeath = 10;  // of a piece's durability
  auto& assets = app.world.Get<engine::Assets>();
  Player& player = MakePlayer(app, "warrior", 1);
  // The same location's table serves for all levels below; only the level passed to the rolls
  // changes.
  DropTable table = assets.Get<LocationAsset>("locations/oldwood")->GetTableFor(player);
  const auto shop = assets.Get<RandomShop>("shops/ash");
  auto make = [](const std::string& id, int lvl) {
    auto item = ItemFiles::Instance()->TryGetItemBase(id)->GetItemInstance();
    // Items that have no level, if there are any, are left as they are.
    if (auto* growing = dynamic_cast<ILevelable*>(item.get())) growing->SetLvl(lvl);
    return item;
  };
  std::printf("In an hour of %d kills, and what that buys (minutes of play)\n\n", killsAnHour);
  std::printf("%5s%10s%10s%10s%18s%18s%16s%16s\n", "level", "gold", "crystals", "sold",
              "epic piece", "legendary piece", "death in epic", "great potion");
  std::map<std::string, double> byType;
  for (int lvl : {1, 10, 20, 50, 100, 200}) {
    double sold = 0;
    for (int i = 0; i < rolls; ++i) {
      for (const auto& asset :
           table.RollItemAssets(1, DropManager::DropQualityLvlIncrease(lvl), lvl)) {
        const int worth = MerchantUI::GetSellingPrice(*make(asset->Id(), lvl));
        sold += worth;
        // The list by item type under the table is gathered at level 10 only. Each sale is scaled
        // to an hour at once, while sold is scaled after the loop.
        if (lvl == 10) byType[asset->GetLocalizedItemType()] += worth * 400.0 / rolls;
      }
    }
    sold *= static_cast<double>(killsAnHour) / rolls;
    const int gold = DropManager::GetGoldAmount(1, lvl) * killsAnHour;
    const auto epic = make("sword_20_epic", lvl);
    auto& worn = dynamic_cast<EquipmentItem&>(*epic);
    // The shop price is read before the damage is dealt, so it belongs to an unworn piece. The
    // same piece then supplies the repair price.
    const int epicPrice = shop->GetProductPrice(worn);
    worn.DealDamage(lostInADeath);
    auto print = [&](double price) {
      // The price in minutes of play: with 6,000 gold and 2,000 from sales in an hour, a price of
      // 4,000 takes 4,000 / 8,000 * 60 = 30 minutes.
      std::printf("%10.0f (%4.1f)", price, price / (gold + sold) * 60);
    };
    std::printf("%5d%10d%10.0f%10.0f", lvl, gold,
                DropManager::GetCrystalsAmount(1, lvl) * killsAnHour, sold);
    print(epicPrice);
    print(shop->GetProductPrice(*make("sword_20_legendary", lvl)));
    // One worn piece stands for the whole outfit: its repair price is multiplied by the number of
    // pieces.
    print(static_cast<double>(worn.GetRepairPrice()) * pieces);
    print(make("great_health_potion", lvl)->GetPrice(CurrencyType::Gold) * 2);
    std::printf("\n");
  }
  for (const auto& [type, worth] : byType) std::printf("%-24s%10.0f\n", type.c_str(), worth);
}

}  // namespace

// Returns nullptr for an unknown option, so the caller must check the result before passing it to
// Print.
PrintTable FindTable(std::string_view option) {
  if (option == "--balance") return &PrintBalance;
  if (option == "--resources") {
    return [](engine::App& app) {
      // PrintResources makes no hero itself but needs a current one, unlike the other tables,
      // which call MakePlayer on their own.
      MakePlayer(app, "warrior", 20);
      PrintResources(app);
    };
  }
  if (option == "--trade") return &PrintTrade;
  return option == "--loot" ? &PrintLoot : nullptr;
}

int Print(PrintTable table, engine::App::Options options) {
  namespace fs = std::filesystem;
  const fs::path folder = fs::temp_directory_path() / "quillmor-tables";
  // Removes what an earlier run may have left, for example when its table threw an exception and
  // the removal at the end was never reached.
  fs::remove_all(folder);
  options.unseen = true;
  options.folders.data = folder;
  {
    engine::App app(options);
    auto& assets = app.world.Get<engine::Assets>();
    // Saves go to the temporary folder, and this must be set before a table creates its first
    // character.
    SaveSystem::SetFolder(folder);
    engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
    app.world.Get<engine::Physics>().SetLayers(
        *assets.Get<engine::PhysicsLayers>("physics/layers"));
    LoadRegistries(assets);
    // A fixed seed, set right before the table runs, starts the shared random numbers at the same
    // point each time, so that tables can be compared after a change.
    engine::SeedSharedRandom(1);
    table(app);
  }
  // The inner block has ended, so the app is already destroyed and no longer uses the folder when
  // it is removed.
  fs::remove_all(folder);
  return 0;
}

}  // namespace game
