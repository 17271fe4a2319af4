// Calculates the prices for improving a piece of equipment, and its value. Don't reorder the
// calculations or change their precision: the results would be rounded differently, and players
// would notice that prices have changed.
#include <algorithm>
#include <cmath>

#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/ItemContainer.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/items/equipment/RarityTable.h"
#include "game/items/kinds/ResourceItem.h"
#include "game/items/money/CurrencyItem.h"

namespace game {
namespace {

// Shared by the item value and the repair price. The fifth and seventh entries are 1, so the
// numbers don't rise steadily.
constexpr std::array<int, 7> valueByRarity{1, 4, 16, 64, 1, 256, 1};

// The power is calculated in double, but from 1.1 already rounded to float. Writing 1.1 directly
// would change the last digits. An enchantment of 2 gives about 1.21.
float EnchantmentValue(int enchantment) {
  return static_cast<float>(std::pow(static_cast<double>(1.1f), enchantment));
}

float LevelValue(int lvl) { return static_cast<float>(lvl) * 0.1f + 1; }

ItemAssetInfo MagicSubstance(int amount) {
  return {ItemFiles::Instance()->MagicSubstanceAsset, amount};
}

// The price of raising an item from the level below "lvl" to "lvl".
int GetIncreaseLvlPrice(int lvl, float gearScore) {
  // Widening to 64 bits before the first multiplication matters: from level 1291 on, the cube no
  // longer fits into a 32-bit int.
  auto cube = static_cast<float>(static_cast<std::int64_t>(lvl) * lvl * lvl);
  // Apart from rounding, this is the squared level divided by 5. Level 10 gives 20 steps, and with
  // a gear score of 5 the price is 1.0025 * 2 = 2.005, rounded up to 3. The level must not be 0,
  // because 0 would be divided by 0.
  int steps = ToIntCeil(cube / (static_cast<float>(lvl) * 5));
  return ToIntCeil((cube / 400'000 + 1) * (gearScore * (static_cast<float>(steps) / 50)));
}

}  // namespace

// Scores are taken at the present level and divided by the level growth at that same level. The
// sum starts at 1, so an item without any counted modifier still has a price for levels. Main
// modifiers are left out.
float EquipmentItem::GetUpgradableGearScore() const {
  float growth = CharacterFiles::Instance()->LevelStatFormula->Evaluate(lvl);
  auto counts = [](const auto& modifier) {
    return modifier.IsLevelable() || modifier.ModifierType() == ModifierType::ItemPercent;
  };
  float score = 1;
  for (const auto& each : stats.baseStatModifiers) {
    if (counts(each)) score += each.GetBaseValueScore(EquipmentType(), lvl) / growth;
  }
  for (const auto& each : stats.additionalStatModifiers) {
    if (counts(each)) score += each.GetScore(EquipmentType(), lvl) / growth;
  }
  return score;
}

// The starting level is excluded and the target included: from 10 to 12, the prices of levels 11
// and 12 are added. All steps use the gear score of the present level. If the target isn't higher,
// the result is 0.
int EquipmentItem::GetLevelsPrice(int fromLvl, int toLvl) const {
  float gearScore = GetUpgradableGearScore();
  double price = 0;
  for (int next = fromLvl + 1; next <= toLvl; ++next) price += GetIncreaseLvlPrice(next, gearScore);
  return ToInt(price);
}

void EquipmentItem::SetLvl(int newLvl) {
  lvl = std::clamp(newLvl, 1, highestLvl);
  OnGrown();
}

ItemAssetInfo EquipmentItem::GetLevelIncreasementPrice(int lvls) const {
  return GetLevelIncreasementPrice(lvl, lvls);
}

ItemAssetInfo EquipmentItem::GetLevelIncreasementPrice(int currentLvl, int lvlsToIncrease) const {
  return MagicSubstance(GetLevelsPrice(currentLvl, currentLvl + lvlsToIncrease));
}

bool EquipmentItem::TryIncreaseLevels(int lvls, ItemContainer& itemContainer) {
  if (lvls <= 0) return false;
  // The price depends on the present level, so it must be fixed before the level rises. The amount
  // is also recorded in lvlInvested, which limits later refunds.
  ItemAssetInfo price = GetLevelIncreasementPrice(lvls);
  if (!itemContainer.HasItem(price)) return false;
  lvl += lvls;
  lvlsIncreased += lvls;
  lvlInvested += price.Amount();
  OnGrown();
  // This succeeds, because the price was checked above.
  return itemContainer.TryRemoveItem(price);
}

ItemAssetInfo EquipmentItem::GetLevelDecreasementPrice(int lvls) const {
  auto value = static_cast<float>(Rarity()->Value());
  float price = 0;
  for (int i = 1; i <= lvls; ++i) {
    // Each step is priced by the level it leads to. With a rarity value of 2, going from level 3
    // to 1 costs 2 * (2^1.7 + 1^1.7), about 8.5 before rounding. The lower limit of 0 matters
    // because a negative base with a fractional exponent gives NaN.
    price += value * 0.5f * value * std::pow(static_cast<float>(std::max(lvl - i, 0)), 1.7f);
  }
  return {ItemFiles::Instance()->GoldItemBase, ToInt(price)};
}

// The refund is capped by what was really paid. If the removed levels would cost 130 but only 100
// was invested, 100 comes back.
ItemAssetInfo EquipmentItem::GetLevelDecreasementResources(int lvls) const {
  int refund = std::min(lvlInvested, GetLevelsPrice(lvl - lvls, lvl));
  return refund > 0 ? MagicSubstance(refund) : ItemAssetInfo();
}

bool EquipmentItem::TryDecreaseLevels(int lvls, ItemContainer& itemContainer) {
  // At least level 1 must remain. The gold is taken next, and if that fails, the item is still
  // unchanged.
  if (lvls <= 0 || lvls >= lvl) return false;
  if (!itemContainer.TryRemoveItem(GetLevelDecreasementPrice(lvls))) return false;
  // Must come before the level is lowered, because the refund is counted down from the present
  // level.
  ItemAssetInfo refund = GetLevelDecreasementResources(lvls);
  lvlInvested -= refund.Amount();
  lvl -= lvls;
  // An item can lose more levels than were bought. At level 10 with 2 bought, removing 5 leaves 0
  // bought levels instead of -3, which GetMeltResource would otherwise add to the level.
  lvlsIncreased = std::max(0, lvlsIncreased - lvls);
  OnGrown();
  if (!refund.IsDefault()) itemContainer.ForceAddItem(refund.GetItemInstance());
  return true;
}

// For melting, the player gets back all magic substance that was paid for bought levels, and some
// more. How much more depends on the rarity, and on the level that the item would have without the
// bought ones.
ItemAssetInfo EquipmentItem::GetMeltResource() const {
  float amount = static_cast<float>(OfRarity({1, 3, 9, 27, 1, 81, 243}, *Rarity())) *
                 CharacterFiles::Instance()->LevelStatFormula->Evaluate(lvl - lvlsIncreased);
  // Only the extra amount is multiplied, not the invested substance, which is added afterwards.
  if (ItemAssetT().IsUnique()) amount *= 10;
  return MagicSubstance(ToIntCeil(amount + static_cast<float>(lvlInvested)));
}

// The level counts only for gold. With a table value of 16, no enchantment and level 10, an item
// that isn't unique is worth 16 * 2 * 10 = 320 gold, or 32 crystals.
int EquipmentItem::GetPrice(CurrencyType currency) const {
  auto price = static_cast<float>(OfRarity(valueByRarity, *Rarity()));
  if (ItemAssetT().IsUnique()) price *= 2;
  price *= EnchantmentValue(enchantment);
  if (currency == CurrencyType::Crystals) price *= 2;
  if (currency == CurrencyType::Gold) price = price * LevelValue(lvl) * 10;
  return ToInt(price);
}

// Each enchantment takes away 10: at 3 the chance is 70. From 10 on, it stays at 1 instead of
// reaching 0.
float EquipmentItem::EnchantChance() const {
  return static_cast<float>(std::clamp(100 - 10 * enchantment, 1, 100));
}

// The first step costs 25. The third costs 1.3^2 * 15 * 5 = 126.75 before rounding.
int EquipmentItem::GetEnchantPrice(int step) const {
  step = std::clamp(step, 1, MaxEnchantment());
  return ToInt(std::pow(1.3f, static_cast<float>(step - 1)) * static_cast<float>(step * 5) * 5);
}

float EquipmentItem::DisenchantPrice() const {
  return static_cast<float>(ItemAssetT().RarityStatsIncreasement() * lvl * 50);
}

void EquipmentItem::SetEnchant(int newEnchantment) {
  enchantment = newEnchantment;
  OnGrown();
}

void EquipmentItem::ChangeDurability(int amount) {
  int before = currentDurability;
  currentDurability = std::clamp(before + amount, 0, MaxDurability());
  // Listeners aren't called when the limits swallow the change, for example when an item at 0
  // takes more damage.
  if (currentDurability != before) CallChanged();
}

void EquipmentItem::DealDamage(int amount) { ChangeDurability(-std::abs(amount)); }
void EquipmentItem::RepairPartially(int amount) { ChangeDurability(std::abs(amount)); }

void EquipmentItem::Repair() {
  currentDurability = MaxDurability();
  CallChanged();
}

float EquipmentItem::GetRepairPrice() const {
  // At a durability of 25, three quarters of the full price are due; an undamaged item costs
  // nothing. The 100 has to match the maximum durability.
  float damaged = 1 - static_cast<float>(currentDurability) / 100;
  return static_cast<float>(OfRarity(valueByRarity, *Rarity())) * LevelValue(lvl) *
         EnchantmentValue(enchantment) * damaged * 5;
}

// At level 10 with a rarity factor of 3, the three sockets cost 90, 450 and 2250. A rune socket is
// priced like the third gem socket.
int EquipmentItem::GetNextGemSocketPrice(int nextSocketCount) const {
  int rarity = ItemAssetT().RarityStatsIncreasement();
  int first = lvl * rarity * rarity;
  switch (nextSocketCount) {
    case 1:
      return first;
    case 2:
      return first * 5;
    case 3:
      return first * 25;
    default:
      return 1;
  }
}

int EquipmentItem::GetNextRuneSocketPrice() const { return GetNextGemSocketPrice(3); }

}  // namespace game
