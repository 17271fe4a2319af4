/*
 * Rolls items by templates in two steps. The constructor sorts the items that the class can use
 * into one Kind per template, and within it into one list per rarity. RollItemAssets then lets
 * each Kind decide how often it gives items, and Pick chooses the rarity and the item for each of
 * them. Loot tables add their items at the end. The lists are built only once, so a change to the
 * pool needs a new DropTable.
 */
#include "game/loot/DropTable.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "engine/content/Describe.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Rarity.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/items/ObjectType.h"
#include "game/loot/LootTree.h"

namespace game {

ENGINE_CLASS(LootSettings);

namespace {

// Without a generator of its own, the roll uses the shared random numbers.
bool Happens(float percent, engine::SeededRandom* random) {
  return random ? Chance(percent, *random) : Chance(percent);
}

}  // namespace

void LootData::Describe(engine::Description<LootData>& d) {
  d.Needed("rarity", &LootData::rarity).Needed("chance", &LootData::chance);
}

void DropTemplate::Describe(engine::Description<DropTemplate>& d) {
  d.Needed("itemBaseType", &DropTemplate::itemBaseType)
      .Needed("subrarity", &DropTemplate::subrarity)
      .Field("chance", &DropTemplate::chance)
      .Field("times", &DropTemplate::times)
      .Needed("lootDatas", &DropTemplate::lootDatas);
}

bool DropTemplate::IsFor(const ItemAsset& asset) const {
  return typeid(asset) == itemBaseType->Type() && asset.Subrarity() == subrarity;
}

bool LootSettings::LeavesOut(const ItemAsset& asset) const {
  bool areForIt = false;
  for (const DropTemplate& each : templates) {
    if (!each.IsFor(asset)) continue;
    areForIt = true;
    // One template that lists the rarity is enough, so the answer is certain only after all
    // templates have been checked.
    if (std::ranges::count(each.lootDatas, asset.Rarity(), &LootData::rarity) > 0) return false;
  }
  return areForIt;
}

void LootSettings::Describe(engine::Description<LootSettings>& d) {
  d.Field("templates", &LootSettings::templates).Field("lootTable", &LootSettings::lootTable);
}

DropTable::DropTable(const std::vector<DropTemplate>& templates, const Items& pool,
                     std::vector<engine::Ref<LootTable>> ownLootTables, Class ownClass)
    : lootTables(std::move(ownLootTables)),
      characterClass(ownClass),
      ownRandom(engine::SharedRandom().Range(0, std::numeric_limits<int>::max())) {
  const Items usable = ClassMethods::Filter(characterClass, pool);
  for (const DropTemplate& each : templates) {
    Kind& kind = kinds.emplace_back(Kind{each.chance, each.times, {}});
    for (const LootData& data : each.lootDatas) {
      Rarities& rarities = kind.rarities.emplace_back(Rarities{data.chance, {}});
      for (const auto& item : usable) {
        // An item goes into the list of every template that matches it. A list may also stay
        // empty, and Pick has to deal with that.
        if (each.IsFor(*item) && item->Rarity() == data.rarity) rarities.items.push_back(item);
      }
    }
  }
}

DropTable::Items DropTable::RollItemAssets(float quantity, float quality, int lvl,
                                           engine::SeededRandom* random) {
  Items found;
  for (const Kind& kind : kinds) kind.Roll(found, quantity, quality, random);
  for (const auto& table : lootTables) {
    // Loot tables get ownRandom even if the caller passes a seeded generator, so their items don't
    // depend on that seed.
    for (const auto& info :
         table->GetItemAssets({characterClass, ownRandom, lvl, quantity, quality})) {
      found.push_back(info.itemBase);
    }
  }
  return found;
}

void DropTable::Kind::Roll(Items& found, float quantity, float quality,
                           engine::SeededRandom* random) const {
  // A chance of 100 with a quantity of 1.5 starts at 150: the first pass succeeds for certain, the
  // second has a chance of 50 percent. A quantity of 0 gives nothing.
  for (float left = chance * quantity; left > 0; left -= 100) {
    if (!Happens(left, random)) continue;
    const auto [least, most] = times;
    // The upper bound is excluded, so 1 is added to make the highest number possible.
    const int picks =
        random ? random->Next(least, most + 1) : engine::SharedRandom().Range(least, most + 1);
    for (int i = 0; i < picks; ++i) {
      if (auto item = Pick(quality, random)) found.push_back(item);
    }
  }
}

// Tries the rarest rarity first and moves on to more common ones if the roll fails or the list is
// empty. This is why lootDatas must be sorted. Returns null if no rarity succeeds, and Roll then
// adds nothing for this pick.
engine::Ref<ItemAsset> DropTable::Kind::Pick(float quality, engine::SeededRandom* random) const {
  for (auto each = rarities.rbegin(); each != rarities.rend(); ++each) {
    if (!Happens(each->chance * quality, random)) continue;
    // Choose one of the items of this rarity. All of them have the same chance.
    const auto count = static_cast<float>(each->items.size());
    const float place =
        random ? Next(*random, 0, count) : engine::SharedRandom().Range(0.0f, count);
    if (each->items.empty()) continue;
    // With three items, a place of 0.4 gives index 0 and 2.5 gives index 2. A place of exactly 0
    // would give -1, which max prevents.
    return each->items[static_cast<std::size_t>(std::max(std::ceil(place) - 1, 0.0f))];
  }
  return {};
}

}  // namespace game
