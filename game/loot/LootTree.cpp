/*
 * Answers two questions about a loot tree: which items one roll gives, and which items are
 * possible at a level. Both public calls check a node's limits before its virtual method runs, so
 * a failed limit also cuts off the branches below that node. The chest text builds on the second
 * question, filtered for the current player.
 */
#include "game/loot/LootTree.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"

namespace game {

ENGINE_CLASS(ILootLimit);
ENGINE_CLASS(LootProvider);
ENGINE_CLASS(LootTable);

void LootProvider::Describe(engine::Description<LootProvider>& d) {
  d.Field("limits", &LootProvider::limits);
}

// A node without limits passes at every level, because all_of is true for an empty list.
bool LootProvider::LimitsFulfilled(int level) const {
  return std::ranges::all_of(limits, [&](const auto& each) { return each->IsFulfilled(level); });
}

LootProvider::Items LootProvider::GetItemAssets(const LootRoll& roll) const {
  return LimitsFulfilled(roll.level) ? GetItemAssetsInternal(roll) : Items();
}

LootProvider::Items LootProvider::GetAllPossibleDrop(int level) const {
  return LimitsFulfilled(level) ? GetAllPossibleDropInternal(level) : Items();
}

void LootTable::Describe(engine::Description<LootTable>& d) {
  d.Base<LootProvider>().Needed("chanceableLootProviders", &LootTable::chanceableLootProviders);
}

LootProvider::Items LootTable::GetItemAssetsInternal(const LootRoll& roll) const {
  Items all;
  for (const auto& branch : chanceableLootProviders) {
    // Each pass uses up 100 percent. A branch chance of 125 with a quantity of 2 starts at 250 and
    // rolls at 250, 150 and 50: two certain passes, then an even one. A product of 0 or less gives
    // no pass.
    for (float chance = branch.chance * roll.quantity; chance > 0; chance -= 100) {
      if (!Chance(chance, roll.random)) continue;
      // Each success rolls the branch anew, so passes can give different items. The roll keeps its
      // multipliers, because a QualityLootGroup directly below reads the quality.
      Items items = branch.element->GetItemAssets(roll);
      all.insert(all.end(), items.begin(), items.end());
    }
  }
  return all;
}

// Chances play no part here, so even a branch with chance 0 is listed, and duplicates stay in.
LootProvider::Items GetAllPossibleDrop(const LootChances& branches, int level) {
  LootProvider::Items all;
  for (const auto& branch : branches) {
    auto items = branch.element->GetAllPossibleDrop(level);
    all.insert(all.end(), items.begin(), items.end());
  }
  return all;
}

LootProvider::Items LootTable::GetAllPossibleDropInternal(int level) const {
  return game::GetAllPossibleDrop(chanceableLootProviders, level);
}

// Needs a current player. Starts at the branches, so the table's own limits aren't checked.
std::string LootTable::GetDescription() const {
  const Player& player = *Player::Current();
  std::string text;
  for (const auto& branch : chanceableLootProviders) {
    const bool first = &branch == &chanceableLootProviders.front();
    text += first ? "" : "\n\n";
    text += Localize(first ? "chest_auto_desctiption" : "chest_auto_desctiption_additional");
    for (const auto& [asset, amount] : FlattenItemAssetsInfo(ClassMethods::Filter(
             player.Class(), branch.element->GetAllPossibleDrop(player.Lvl())))) {
      text += "\n- <color=#" + GetHex(asset->Rarity()->Color()) + ">" + Localize(asset->Name()) +
              "</color>";
      if (amount >= 2) text += Format(" x{0}", amount);
    }
  }
  return text;
}

}  // namespace game
