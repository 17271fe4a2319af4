#include "game/devtools/tables/Progression.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <limits>
#include <map>

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/characters/actors/Player.h"
#include "game/devtools/tables/TrialHeroes.h"
#include "game/foundation/Chance.h"
#include "game/foundation/CurrencyType.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/GemItem.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropTable.h"
#include "game/loot/ItemPools.h"
#include "game/trade/recipes/EquipmentRecipes.h"
#include "game/trade/shops/MerchantUI.h"
#include "game/trade/shops/RandomShop.h"
#include "game/world/locations/LocationAsset.h"

namespace game {
namespace {

struct Habits {
  const char* name;
  // A careful hero melts spare gear, raises the level of its best pieces, adds sockets and often
  // buys gear. Other heroes sell all spare gear, and buy something only when they happen to meet a
  // merchant.
  bool careful;
  double pause;  // seconds between two fights
  // The chance to die in a fight against a monster that needs 13 attacks to kill the hero. The
  // chance in other fights is calculated from this one.
  double risk;
};

// The numbers are chosen so that the first hours of the simulation give the same results as real
// play.
constexpr Habits careful{"careful", true, 6.4, 0.005};
constexpr Habits lazy{"lazy", false, 8, 0.015};

// One fight in this many is against a boss.
constexpr int guardianEvery = 55;
constexpr double secondsABlow = 0.4;
constexpr double secondsADeath = 90;
constexpr double maxHours = 900;  // the simulation ends after this time
// The value of the rarity "rare". Gear below this rarity isn't worth upgrading.
constexpr int worthKeeping = 3;

// Simulates one hero from the first level to the last. Loot, repairs, upgrades, melting and prices
// follow the game's own rules. Only the fights are calculated from the stats of both sides.
class Journey {
 public:
  Journey(engine::App& ownApp, const std::string& className, const Habits& ownHabits)
      : app(ownApp), habits(ownHabits), hero(MakeHero(ownApp, className, 1)) {
    auto& assets = app.world.Get<engine::Assets>();
    for (const char* place : {"fernhollow", "crypt", "oldwood"}) {
      finds.push_back(
          assets.Get<LocationAsset>(std::string("locations/") + place)->GetTableFor(hero));
    }
    shop = assets.Get<RandomShop>("shops/ash");
    mythical = assets.Get<RandomEquipmentRecipe>("recipes/cast/all/helmet_5");
    MeetFoe();
  }
  ~Journey() { hero.Object().Destroy(); }

  void Walk() {
    std::printf("\n%s, %s\n%5s%8s%9s%7s%7s%8s%8s%8s%9s%9s%9s%9s%7s  %s\n",
                engine::NameOf(hero.Class()).data(), habits.name, "level", "hours", "min/lvl",
                "kill", "die", "rarity", "behind", "deaths", "min each", "gold/h", "cryst/h",
                "subst/h", "purse", "bought since the last line");
    for (int goal : {5, 10, 16, 20, 25, 30, 45, 60, 80, 100, 125, 150, 175, 200}) {
      while (hero.Lvl() < goal && hours < maxHours) Fight();
      Report();
    }
  }

 private:
  struct Since {
    double hours = 0, gold = 0, crystals = 0, substance = 0, mended = 0;
    int deaths = 0, lvl = 1;
    std::map<std::string, int> bought;
  };

  auto& Worn() { return Equipment::Of(hero).Slots(); }

  // The mean damage of an attack, including critical hits.
  double Strength() const {
    const Stats& stats = hero.Stats();
    return stats.DamageValue() *
           (1 + stats.GetCritChance(hero.Lvl()) / 100 * stats.GetCritDamage(hero.Lvl()) / 100);
  }
  // The damage that kills the hero, before defense and blocking reduce it.
  double Toughness() const {
    const Stats& stats = hero.Stats();
    const double blocked =
        stats.GetBlockChance(hero.Lvl()) / 100 * stats.GetBlockStrength(hero.Lvl()) / 100;
    const double hurts = 1 - Stats::GetResistPer(stats.defense.Value(), hero.Lvl(), 1) / 100;
    return (stats.health.MaxValue() + stats.energyShield.Value()) / hurts / (1 - blocked);
  }
  double Worth() const { return Strength() * hero.Stats().attackSpeed.Value() * Toughness(); }

  void MeetFoe() {
    MobCharacter& foe = MakeOrdinaryFoe(app, hero.Lvl());
    foeHealth = foe.Stats().health.MaxValue();
    foeDamage = foe.Stats().DamageValue();
    foe.Object().Destroy();
    app.Frame(0.02, false);
  }

  void Fight() {
    const int lvl = hero.Lvl();
    const bool guardian = ++fights % guardianEvery == 0;
    const float power = guardian ? 8 : 1;
    double seconds = habits.pause + power * foeHealth / Strength() * secondsABlow * 100 /
                                        std::max(hero.Stats().attackSpeed.Value(), 20.0f);
    const double risk = habits.risk * std::pow(13 * foeDamage / Toughness(), 1.5);
    if (Chance(static_cast<float>(std::min(risk, 0.5) * 100))) seconds += Die();
    hours += seconds / 3600;

    Earn(DropManager::GetGoldAmount(power, lvl), DropManager::GetCrystalsAmount(power, lvl));
    const float quality = DropManager::DropQualityLvlIncrease(lvl) * (guardian ? 2.5f : 1);
    DropTable& table = finds[lvl < 7 ? 0 : lvl < 12 ? 1 : 2];
    for (const auto& asset : table.RollItemAssets(guardian ? 6 : 1, quality, lvl)) Find(*asset);
    hero.Levels().GiveExp((guardian ? 110.0f : 3.2f) * static_cast<float>(lvl));

    if (hero.Lvl() != lvl) {
      if (habits.careful || hero.Lvl() % 10 == 0) LearnTree(hero);
      MeetFoe();
    }
    if (fights % 100 == 0) Spend();
  }

  void Earn(double moreGold, double moreCrystals) {
    gold += moreGold, since.gold += moreGold;
    crystals += moreCrystals, since.crystals += moreCrystals;
  }

  double Die() {
    ++since.deaths;
    for (ItemSlot& slot : Worn()) {
      auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get());
      if (!piece) continue;
      piece->DealDamage(10);
      const double price = piece->GetRepairPrice();
      since.mended += price;
      if (price > gold) continue;
      gold -= price;
      piece->Repair();
    }
    return secondsADeath;
  }

  void Find(const ItemAsset& asset) {
    const auto item = DropManager::Make(asset, hero.Lvl());
    if (const auto piece = std::dynamic_pointer_cast<EquipmentItem>(item)) {
      const auto replaced = TryWear(piece);
      GetRidOf(replaced ? *replaced : *piece);
    } else if (const auto gem = std::dynamic_pointer_cast<GemItem>(item); gem && habits.careful) {
      gems.push_back(gem);
    }
    // All other finds are ignored: potions, books and materials count as used up.
  }

  void GetRidOf(EquipmentItem& piece) {
    for (ItemSocket& socket : piece.GemContainer().Sockets()) {
      if (auto gem = std::dynamic_pointer_cast<GemItem>(socket.TryExtractItem())) {
        gems.push_back(gem);
      }
    }
    if (habits.careful) {
      const int yield = piece.GetMeltResource().Amount();
      substance += yield, since.substance += yield;
    } else {
      Earn(MerchantUI::GetSellingPrice(piece), 0);
    }
  }

  // Returns the slot in which the piece improves the hero most, or null if it doesn't improve the
  // hero in any slot.
  ItemSlot* FindPlace(const std::shared_ptr<EquipmentItem>& piece) {
    ItemSlot* best = nullptr;
    double most = Worth();
    for (ItemSlot& slot : Worn()) {
      if (!slot.CanBePlaced(piece.get(), false)) continue;
      const auto before = slot.Item();
      slot.SetItem(piece);
      if (Worth() > most) most = Worth(), best = &slot;
      slot.SetItem(before);
    }
    return best;
  }

  // Puts the piece on if that improves the hero, and returns the old piece, or null if the slot was
  // empty. Otherwise returns the new piece.
  std::shared_ptr<EquipmentItem> TryWear(std::shared_ptr<EquipmentItem> piece) {
    ItemSlot* place = FindPlace(piece);
    if (!place) return piece;
    const auto before = std::dynamic_pointer_cast<EquipmentItem>(place->Item());
    place->SetItem(piece);
    return before;
  }

  bool Pay(double price, double& purse, const char* what) {
    if (price > purse) return false;
    purse -= price;
    ++since.bought[what];
    return true;
  }

  void Spend() {
    app.Frame(0.02, false);
    BuyRoom(PlayerItems::Of(hero).Inventory(), "row in the bag");
    BuyRoom(PlayerItems::Of(hero).PersonalStorage(), "row in the chest");
    if (!habits.careful) {
      constexpr float meetsAMerchant = 25;  // percent
      if (!Chance(meetsAMerchant)) return;
      while (BuyGear()) {
      }
      for (ItemSlot& slot : Worn()) {
        if (auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get())) Raise(*piece);
      }
      return;
    }
    for (ItemSlot& slot : Worn()) {
      if (auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get())) Better(*piece);
    }
    constexpr std::size_t gemsKept = 60;
    if (gems.size() > gemsKept) gems.erase(gems.begin(), gems.end() - gemsKept);
    BuyGear();
  }

  void BuyRoom(ItemContainer& container, const char* what) {
    const CapacityExpansion* next = container.TryGetNextExpansion();
    if (next && Pay(next->Price.Amount, crystals, what)) container.TryUnlockExpansions({next->Id});
  }

  // Heroes with much gold also buy magic substance. It comes in crates (items/chests/smiths_crate).
  static constexpr double inACrate = 10'000, priceOfACrate = 150'000;
  double GetCrates(double needed) const {
    return std::ceil(std::max(needed - substance, 0.0) / inACrate);
  }
  bool HasSubstance(double needed, double goldToKeep) {
    const double crates = GetCrates(needed);
    if (crates * priceOfACrate > (gold - goldToKeep) / 2) return false;
    gold -= crates * priceOfACrate;
    substance += crates * inACrate;
    if (crates > 0) since.bought["crate"] += static_cast<int>(crates);
    return true;
  }

  // The price in magic substance for raising a piece to the hero's level. Zero if raising it isn't
  // worthwhile yet.
  double GetPriceOfLevels(const EquipmentItem& piece) const {
    const int behind = hero.Lvl() - piece.Lvl();
    if (piece.Rarity()->Value() < worthKeeping || behind < 5) return 0;
    return piece.GetLevelIncreasementPrice(behind).Amount();
  }

  void Raise(EquipmentItem& piece) {
    const double price = GetPriceOfLevels(piece);
    if (price > 0 && HasSubstance(price, 0) && Pay(price, substance, "levels raised")) {
      piece.SetLvl(hero.Lvl());
    }
  }

  void Better(EquipmentItem& piece) {
    if (piece.Rarity()->Value() < worthKeeping) return;
    Raise(piece);
    GemContainer& sockets = piece.GemContainer();
    if (sockets.CanAddSocket() && sockets.GetNextSocketPrice() < gold / 2 &&
        Pay(sockets.GetNextSocketPrice(), gold, "socket")) {
      sockets.TryAddSocket();
    }
    for (ItemSocket& socket : sockets.Sockets()) {
      const auto best = std::ranges::max_element(
          gems, {}, [](const auto& gem) { return gem->Rarity()->Value(); });
      if (best == gems.end()) return;
      const auto inside = socket.InsertedItem();
      if (inside && inside->Rarity()->Value() >= (*best)->Rarity()->Value()) continue;
      socket.ForceInsertItem(*best);
      gems.erase(best);
    }
  }

  // Buys one piece of gear, and returns whether it did. The smith makes random pieces, so the hero
  // pays before seeing them. In a shop, the hero buys only what is better than the gear it wears.
  bool BuyGear() {
    constexpr int readyForShops = 15;
    if (hero.Lvl() < readyForShops) return false;
    const auto lines = GearLinesOf(hero.Class());
    const std::string& line = lines[static_cast<std::size_t>(
        engine::SharedRandom().Range(0, static_cast<int>(lines.size())))];
    if (gold >= mythical->Price().Amount &&
        HasSubstance(mythical->GetSubstanceLvlAmount(), mythical->Price().Amount)) {
      substance -= mythical->GetSubstanceLvlAmount();
      Pay(mythical->Price().Amount, gold, "mythical piece");
      if (const auto rest = TryWear(MakeGear(line, "mythical", hero.Lvl()))) GetRidOf(*rest);
      return true;
    }
    for (const char* rarity : {"legendary", "epic"}) {
      const auto piece = MakeGear(line, rarity, hero.Lvl());
      const int price = shop->GetProductPrice(*piece);
      if (price > gold) continue;
      const auto rest = TryWear(piece);
      if (rest == piece) return false;
      Pay(price, gold, rarity);
      if (rest) GetRidOf(*rest);
      return true;
    }
    return false;
  }

  // The rarity of the worst gem in the hero's gear; -1 if a socket is empty.
  int WorstGem() {
    int worst = std::numeric_limits<int>::max();
    for (ItemSlot& slot : Worn()) {
      auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get());
      if (!piece) continue;
      for (const ItemSocket& socket : piece->GemContainer().Sockets()) {
        const auto& gem = socket.InsertedItem();
        worst = std::min(worst, gem ? gem->Rarity()->Value() : -1);
      }
    }
    return worst;
  }

  struct Wishes {
    int affordable = 0;
    // How much gold is missing for the cheapest of the wishes that the hero can't afford.
    double missing = std::numeric_limits<double>::infinity();
  };

  // Counts everything that would improve the hero: better gear, gems and cards from Ash's shop,
  // higher levels for worn gear, and a random piece from the smith.
  Wishes MakeWishes() {
    Wishes wishes;
    const auto wish = [&](double price) {
      if (price > gold) {
        wishes.missing = std::min(wishes.missing, price - gold);
      } else {
        ++wishes.affordable;
      }
    };
    // Count the price of crates twice: HasSubstance spends at most half of the remaining gold on
    // them, so the hero must have twice their price.
    const auto withCrates = [&](double price, double needed) {
      return price + 2 * GetCrates(needed) * priceOfACrate;
    };
    wish(withCrates(mythical->Price().Amount, mythical->GetSubstanceLvlAmount()));
    for (const std::string& line : GearLinesOf(hero.Class())) {
      for (const char* rarity : {"rare", "epic", "legendary"}) {
        const auto piece = MakeGear(line, rarity, hero.Lvl());
        if (FindPlace(piece)) wish(shop->GetProductPrice(*piece));
      }
    }
    for (ItemSlot& slot : Worn()) {
      auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get());
      const double needed = piece ? GetPriceOfLevels(*piece) : 0;
      if (needed > 0) wish(withCrates(0, needed));
    }
    // The simulated hero wears no cards, so any card would help.
    for (const auto& [pool, worst] : {std::pair{"gems", WorstGem()}, {"cards", -1}}) {
      for (const auto& asset : app.world.Get<engine::Assets>()
                                   .Get<ItemBaseGroup>(std::string("loot/pools/") + pool)
                                   ->ItemBases()) {
        if (asset->Rarity()->Value() > worst) {
          wish(shop->GetProductPrice(*asset->GetItemInstance()));
        }
      }
    }
    return wishes;
  }

  void Report() {
    double rarity = 0, behind = 0, worn = 0;
    for (ItemSlot& slot : Worn()) {
      auto* piece = dynamic_cast<EquipmentItem*>(slot.Item().get());
      if (!piece) continue;
      ++worn;
      rarity += piece->Rarity()->Value();
      behind += hero.Lvl() - piece->Lvl();
    }
    const double span = std::max(hours - since.hours, 0.001);
    const double earned = (since.gold + since.crystals * goldForACrystal) / span;
    const double purse = gold + crystals * goldForACrystal;
    std::printf("%5d%8.1f%9.1f%7.1f%7.1f%8.1f%8.1f%8d%9.1f%9.0f%9.0f%9.0f%6.1fh  ", hero.Lvl(),
                hours, span * 60 / std::max(hero.Lvl() - since.lvl, 1), foeHealth / Strength(),
                Toughness() / foeDamage, rarity / std::max(worn, 1.0), behind / std::max(worn, 1.0),
                since.deaths, since.mended / std::max(since.deaths, 1) / earned * 60,
                since.gold / span, since.crystals / span, since.substance / span, purse / earned);
    for (const auto& [what, count] : since.bought) std::printf("%d %s, ", count, what.c_str());
    const Wishes wishes = MakeWishes();
    std::printf("%d wishes within reach, next in %.0f min\n", wishes.affordable,
                wishes.missing / earned * 60);
    std::fflush(stdout);
    since = {};
    since.hours = hours;
    since.lvl = hero.Lvl();
  }

  engine::App& app;
  Habits habits;
  Player& hero;
  std::vector<DropTable> finds;  // loot of the locations for low, middle and high levels
  engine::Ref<RandomShop> shop;
  engine::Ref<RandomEquipmentRecipe> mythical;
  double foeHealth = 0, foeDamage = 0;
  std::vector<std::shared_ptr<GemItem>> gems;
  double hours = 0, gold = 0, crystals = 0, substance = 0;
  int fights = 0;
  Since since;
};

}  // namespace

void PrintProgression(engine::App& app) {
  for (const char* className : {"warrior", "mage"}) {
    for (const Habits& habits : {careful, lazy}) Journey(app, className, habits).Walk();
  }
}

}  // namespace game
