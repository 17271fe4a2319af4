/*
 * Handles the price, wear, repair and saving of tools. ToolItemBase describes a new tool, and
 * ToolItem adds the durability that is left, which starts at the maximum. Damage and repair both
 * go through ChangeDurability, which keeps the value in range and reports changes. ToolItemData
 * carries the state to and from a save.
 */
#include "game/items/kinds/ToolItem.h"

#include <algorithm>
#include <cstdlib>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/ObjectType.h"
#include "game/items/money/Currencies.h"

namespace game {

ENGINE_CLASS(ToolType);
ENGINE_CLASS(ToolItemBase);
using ToolBaseType = ObjectTypeOf<ToolItemBase>;
ENGINE_CLASS(ToolBaseType);

void ToolType::Describe(engine::Description<ToolType>& d) { d.Needed("name", &ToolType::name); }

ToolItemData::ToolItemData(const ToolItem& item)
    : ItemDataId(item),
      locked(item.Locked()),
      currentDurability(item.CurrentDurability()),
      b(item.Bound()) {}

const engine::ClassInfo& ToolItemData::Info() const { return engine::InfoOf<ToolItemData>(); }

void ToolItemData::Describe(engine::Description<ToolItemData>& d) {
  d.Base<ItemDataId>()
      .Field("locked", &ToolItemData::locked)
      .Field("currentDurability", &ToolItemData::currentDurability)
      .Field("b", &ToolItemData::b);
}

void ToolItemBase::Describe(engine::Description<ToolItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Needed("toolType", &ToolItemBase::toolType)
      .Needed("maxDurability", &ToolItemBase::maxDurability)
      .Field("lootingMultiplier", &ToolItemBase::lootingMultiplier)
      .Field("price", &ToolItemBase::price)
      .Field("descriptionKey", &ToolItemBase::descriptionKey)
      .NamesText();
}

std::string ToolItemBase::GetDescription() const {
  std::string text =
      descriptionKey.empty() ? ItemAsset::GetDescription() : Localize(descriptionKey);
  // A multiplier of 1 changes nothing, so no line about it is shown. With 1.25 the text starts
  // with a line that says 125%.
  if (lootingMultiplier == 1) return text;
  return Format("{0}: <color=white>{1}%</color>", Localize("ResourcesGain"),
                lootingMultiplier * 100) +
         "\n\n" + text;
}

// The asset reports its maximum as its current durability, so an inspected asset appears as an
// unused tool.
ItemInspectionData ToolItemBase::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = ItemAsset::GetInspectableData(viewer);
  data.AddDurabilityData(*this);
  return data;
}

std::shared_ptr<ToolItem> ToolItemBase::GetItemInstanceT() const {
  return std::make_shared<ToolItem>(*this);
}

int ToolItemBase::GetPrice(CurrencyType currency) const {
  // Tests whether a price is set, not whether it is above zero: a price of 0 makes the tool free.
  // Without one, a rarity value of 3 gives 30000 in gold and 3000 in any other currency.
  if (price) return GoldPriceIn(currency, *price);
  return (currency == CurrencyType::Gold ? 10'000 : 1000) * Rarity()->Value();
}

// Scales the price of a new tool by the durability left: 50 of 200 at a price of 30000 gives 7500.
// The division has to be in float, because integers would give 0 for every worn tool.
// MaxDurability is the divisor and must be above 0.
int ToolItem::GetPrice(CurrencyType currency) const {
  const float left = static_cast<float>(currentDurability) / static_cast<float>(MaxDurability());
  return ToInt(left * static_cast<float>(ItemAssetT().GetPrice(currency)));
}

ItemInspectionData ToolItem::GetInspectableData(const Player* viewer) const {
  ItemInspectionData data = ItemInstance::GetInspectableData(viewer);
  data.AddDurabilityData(*this);
  return data;
}

void ToolItem::ChangeDurability(int delta) {
  const int changed = std::clamp(currentDurability + delta, 0, MaxDurability());
  // Stores the new value and compares it with the old one, so listeners hear nothing when, for
  // example, a full tool is repaired.
  if (std::exchange(currentDurability, changed) != changed) CallChanged();
}

// The sign of the amount doesn't matter. With 3 left, damage of 5 stops at 0, the change is
// reported, and only then is the tool destroyed.
void ToolItem::DealDamage(int amount) {
  ChangeDurability(-std::abs(amount));
  if (currentDurability == 0) Destroy();
}

void ToolItem::RepairPartially(int amount) { ChangeDurability(std::abs(amount)); }

void ToolItem::SetDataT(const ToolItemData& data) {
  // The maximum comes from the asset and may be lower than when the game was saved, so the loaded
  // value is cut to the present range.
  currentDurability = std::clamp(data.currentDurability, 0, MaxDurability());
  SetLocked(data.locked);
  SetBound(data.b != 0);
}

}  // namespace game
