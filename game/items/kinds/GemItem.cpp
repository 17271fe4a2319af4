/*
 * Turns the data of a gem asset into texts, a price, a gear score and a melt yield. GemItemBase
 * holds the modifiers, the permitted equipment types and the values. The GemItem instances it
 * makes read them back through ItemAssetT and keep no copy. GetDescription joins the results of
 * the two free functions with a closing text.
 */
#include "game/items/kinds/GemItem.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ObjectType.h"

namespace game {

ENGINE_CLASS(GemItemBase);

using GemBaseType = ObjectTypeOf<GemItemBase>;
ENGINE_CLASS(GemBaseType);
using GemItemType = ObjectTypeOf<GemItem>;
ENGINE_CLASS(GemItemType);

void GemItemBase::Describe(engine::Description<GemItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("requiredTypes", &GemItemBase::requiredTypes)
      .Needed("statModifiers", &GemItemBase::statModifiers)
      .Field("values", &GemItemBase::values);
}

std::string DescribeEffect(const std::vector<FixedStatModifier>& modifiers) {
  std::string text = Localize("Effect") + ": \n<color=white>";
  for (const FixedStatModifier& each : modifiers) {
    // Compares addresses, not contents, so that just the first modifier goes without a line break,
    // even if a later one equals it.
    text +=
        (&each == &modifiers.front() ? "" : "\n") + each.ToString(NormalModColor, NormalValueColor);
  }
  return text + "</color>" + halfLine;
}

std::string DescribeRequiredTypes(const std::vector<engine::Ref<EquipmentType>>& types) {
  if (types.empty()) return "";
  std::string text = Localize("can_be_inserted_in") + ": \n<color=white>";
  for (const auto& each : types) {
    text += &each == &types.front() ? "" : "\n";
    text += "- <color=white>" + Localize(each->ToString()) + "</color>";
  }
  return text + "</color>" + halfLine;
}

std::string GemItemBase::GetDescription() const {
  return DescribeEffect(statModifiers) + DescribeRequiredTypes(requiredTypes) +
         Localize("GemDescription");
}

// The price is the same number for each currency: the amount of the Sell entry, or 0 if the gem
// has no such entry.
int GemItemBase::GetPrice(CurrencyType) const {
  const ItemAssetInfo* sold = TryGetValue(values, ItemValue::Sell);
  return sold ? sold->Amount() : 0;
}

std::shared_ptr<GemItem> GemItemBase::GetItemInstanceT() const {
  return std::make_shared<GemItem>(*this);
}

// Searches by address, so callers have to pass the type asset itself, not a copy of it.
bool GemItem::SupportsEquipmentType(const EquipmentType& type) const {
  const auto& required = ItemAssetT().RequiredTypes();
  return required.empty() || Contains(required, &type);
}

// Adds up the score of each stat times the modifier's value: scores 2 and 0.5 with values 10 and
// 40 give 20 + 20 = 40. The number of gems in the stack doesn't count.
float GemItem::GetGearScore() const {
  float score = 0;
  for (const FixedStatModifier& each : Modifiers()) {
    score += game::GetScore(StatName(*each.statName)) * each.value;
  }
  return score;
}

ItemAssetInfo GemItem::GetMeltResource() const {
  return MeltResourceOf(ItemAssetT().Values(), Amount());
}

}  // namespace game
