/*
 * Implements the price, the text and the saving of chance stones. The price and the text follow
 * from the chance in the asset, while melting also depends on the amount in the stack.
 */
#include "game/items/kinds/ChanceStoneItem.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(ChanceStoneItemBase);

void ChanceStoneItemBase::Describe(engine::Description<ChanceStoneItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("chance", &ChanceStoneItemBase::chance)
      .Field("values", &ChanceStoneItemBase::values);
}

std::string ChanceStoneItemBase::GetDescription() const {
  // Only the number is formatted here. It then replaces the placeholder {chance} in the localized
  // text, so translations must keep that placeholder.
  return Replace(Localize("ChanceStoneDescription"), "{chance}",
                 Format("<color=white>{0}%</color>", chance));
}

int ChanceStoneItemBase::GetPrice(CurrencyType currency) const {
  // A stone with a chance of 10 costs 500 in gold and 150 in any other currency.
  return ToInt(chance * (currency == CurrencyType::Gold ? 50.0 : 15.0));
}

std::shared_ptr<ChanceStoneItem> ChanceStoneItemBase::GetItemInstanceT() const {
  return std::make_shared<ChanceStoneItem>(*this);
}

ItemAssetInfo ChanceStoneItem::GetMeltResource() const {
  return MeltResourceOf(ItemAssetT().Values(), Amount());
}

// Doesn't save whether the item is bound.
DefaultStackableData ChanceStoneItem::GetDataT() const {
  DefaultStackableData data(*this);
  // Must follow the copy from the item, which would otherwise set b again.
  data.b = 0;
  return data;
}

void ChanceStoneItem::SetDataT(const DefaultStackableData& data) {
  SetAmount(data.amount);
  SetLocked(data.locked);
}

}  // namespace game
