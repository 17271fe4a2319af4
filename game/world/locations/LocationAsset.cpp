/*
 * Turns the description of a location into a live object and works out its monster levels, loot
 * and fees. Loading creates the object from the template, lets its components change it and hands
 * it over uninitialized. GetTableFor and GetDropsForUIFor both start from GetAllPossibleDrops: the
 * first passes that list to a drop table as it is, the second filters and extends it for display.
 * Levels and lists are computed at each call, so they follow the current hero.
 */
#include "game/world/locations/LocationAsset.h"

#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/items/kinds/GemItem.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/DropManager.h"
#include "game/loot/ItemPools.h"
#include "game/loot/LootTree.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game {

ENGINE_CLASS(LocationAsset);

// The + 1 lets max itself come up: levels 3 to 5 give Range(3, 6).
int Lvls::GetRandom() const { return engine::SharedRandom().Range(min, max + 1); }

std::string Lvls::ToString() const {
  return min == max ? std::to_string(min) : std::to_string(min) + "-" + std::to_string(max);
}

void Lvls::Describe(engine::Description<Lvls>& d) {
  d.Field("min", &Lvls::min).Field("max", &Lvls::max);
}

Lvls LocationAsset::Lvls() const {
  const Player* player = Player::Current();
  // With playerLvlFrom 10, a hero of level 9 leaves lvls in force, while a hero of level 10 gives
  // the range 10 to 10. Without a hero, lvls counts too.
  const bool follows = playerLvl && player && player->Lvl() >= playerLvlFrom;
  return follows ? game::Lvls{player->Lvl(), player->Lvl()} : lvls;
}

// Static, with the reference taken by value: the coroutine keeps its own copy and doesn't need the
// LocationAsset to outlive the loading.
engine::Task<Location*> LocationAsset::Load(TemplateReference reference) {
  const engine::AssetHandle held = co_await reference.Load();
  // Without a hero the location can't be created: its monsters look for the hero when they wake.
  if (!Player::Current()) co_return nullptr;
  engine::SceneObject* object = co_await reference.GetInstance();
  auto* location = object->Get<Location>();
  if (!location) {
    // Remove the new object before throwing, because the caller gets no pointer with which to
    // destroy it.
    object->Destroy();
    throw std::runtime_error("the template \"" + reference.key + "\" has no Location component");
  }
  for (auto* receiver : object->GetAllInChildren<IBeforeLocationInitializeCallbackReceiver>()) {
    receiver->OnBeforeLocationInitialize();
  }
  co_return location;
}

void DifficultyFee::Describe(engine::Description<DifficultyFee>& d) {
  // GetEntranceFees finds a fee by its difficulty, so an entry without one would never apply.
  d.Needed("Difficulty", &DifficultyFee::Difficulty).Field("Fee", &DifficultyFee::Fee);
}

DropTable LocationAsset::GetTableFor(const Player& player) const {
  static const LootSettings nothing;
  const LootSettings& settings = lootSettings ? *lootSettings : nothing;
  std::vector<engine::Ref<LootTable>> tables = additionalLootTables;
  // The table of the settings goes before the additional ones. The insertion changes only the
  // local copy.
  if (settings.LootTable()) tables.insert(tables.begin(), settings.LootTable());
  return {settings.Templates(), GetAllPossibleDrops(), std::move(tables), player.Class()};
}

// Duplicates stay: an item listed directly and also in a group appears twice.
std::vector<engine::Ref<ItemAsset>> LocationAsset::GetAllPossibleDrops() const {
  std::vector<engine::Ref<ItemAsset>> all = dropItemBases;
  for (const auto& group : itemBaseGroups) {
    all.insert(all.end(), group->ItemBases().begin(), group->ItemBases().end());
  }
  return all;
}

std::vector<ItemAssetInfo> LocationAsset::GetEntranceFees(
    const LocationDifficulty& difficulty) const {
  std::vector<ItemAssetInfo> fees;
  for (const DifficultyFee& each : difficultyFees) {
    // Compares addresses, so an equal copy of a difficulty doesn't match. Several entries for the
    // same difficulty all count.
    if (each.Difficulty == &difficulty) fees.push_back(each.Fee);
  }
  return fees;
}

namespace {

void AddTreasure(const engine::TemplateOf<DeathDrops>& treasure,
                 std::vector<engine::Ref<ItemAsset>>& assets) {
  // The drops are read from a temporary instance, which is destroyed once its item references are
  // copied.
  engine::SceneObject& sample = treasure.Get()->CreateAsleep();
  for (const auto* drops : sample.GetAll<DeathDrops>()) {
    for (const auto& asset : drops->ItemAssets()) {
      if (!Contains(assets, asset)) assets.push_back(asset);
    }
  }
  sample.Destroy();
}

}  // namespace

// For levels 3 to 5, Fits is asked about 5, the entries are built with 3, and the loot table is
// queried with 4.
std::vector<ItemAssetInfo> LocationAsset::GetDropsForUIFor(const Player& player) const {
  const game::Lvls range = Lvls();
  const auto fits = [&range](const auto& asset) { return DropManager::Fits(*asset, range.max); };
  std::vector<engine::Ref<ItemAsset>> assets = GetAllPossibleDrops();
  std::erase_if(assets, [&](const auto& asset) {
    // Items that the settings allow stay without a check of their level.
    if (!lootSettings || !lootSettings->LeavesOut(*asset)) return false;
    // Also list gems that the loot settings leave out: on higher difficulties, chests hold gems of
    // any rarity.
    const bool isInChests = dynamic_cast<const GemItemBase*>(asset.Get()) && fits(asset);
    return !isInChests;
  });
  std::vector<engine::Ref<ItemAsset>> others = otherDrops;
  for (const auto& treasure : treasures) AddTreasure(treasure, others);
  for (const auto& asset : others) {
    // Unlike the allowed items above, these have to fit the levels.
    if (fits(asset) && !Contains(assets, asset)) assets.push_back(asset);
  }
  std::vector<ItemAssetInfo> drops;
  for (const auto& asset : ClassMethods::Filter(player.Class(), std::move(assets))) {
    drops.emplace_back(asset, 1, range.min);
  }
  // Added after the class filter, so these entries bypass it and the check for duplicates.
  if (lootSettings && lootSettings->LootTable()) {
    const auto more = lootSettings->LootTable()->GetAllPossibleDrop(range.GetAverage());
    drops.insert(drops.end(), more.begin(), more.end());
  }
  return drops;
}

std::shared_ptr<LocationAsset> LocationAsset::Create(const LocationContent& content) {
  auto made = std::make_shared<LocationAsset>();
  made->id = madeId;
  made->name = Localize("RandomLocation");
  made->type = LocationType::WildArea;
  // The cast limits the assignment to the LocationContent part, so the id, name and type set above
  // survive. As playerLvl stays false, the levels in the content always count.
  static_cast<LocationContent&>(*made) = content;
  return made;
}

void LocationContent::Describe(engine::Description<LocationContent>& d) {
  d.Field("templateReference", &LocationContent::templateReference)
      .Field("lvls", &LocationContent::lvls)
      .Field("difficulties", &LocationContent::difficulties)
      .Field("lootSettings", &LocationContent::lootSettings)
      .Field("itemBaseGroups", &LocationContent::itemBaseGroups)
      .Field("dropItemBases", &LocationContent::dropItemBases)
      .Field("treasures", &LocationContent::treasures);
}

void LocationAsset::Describe(engine::Description<LocationAsset>& d) {
  // Takes in the fields that LocationContent describes, so they aren't repeated here.
  d.Base<LocationContent>()
      .Field("id", &LocationAsset::id)
      .Field("version", &LocationAsset::version)
      .Field("name", &LocationAsset::name)
      .NamesText()
      .Field("type", &LocationAsset::type)
      .Field("locationDifficultyType", &LocationAsset::locationDifficultyType)
      .Field("playerLvl", &LocationAsset::playerLvl)
      .Field("playerLvlFrom", &LocationAsset::playerLvlFrom)
      .Field("difficultyFees", &LocationAsset::difficultyFees)
      .Field("additionalLootTables", &LocationAsset::additionalLootTables)
      .Field("otherDrops", &LocationAsset::otherDrops);
}

}  // namespace game
