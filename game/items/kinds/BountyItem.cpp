/*
 * Creates bounty items, prices them and turns them into saved records and back.
 */
#include "game/items/kinds/BountyItem.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/foundation/Rarity.h"
#include "game/items/ObjectType.h"
#include "game/items/money/Currencies.h"

namespace game {

ENGINE_CLASS(BountyItemAsset);

using BountyItemAssetType = ObjectTypeOf<BountyItemAsset>;
ENGINE_CLASS(BountyItemAssetType);

void BountyItemAsset::Describe(engine::Description<BountyItemAsset>& d) {
  d.Base<ExtendedItemAsset>().Field("price", &BountyItemAsset::price);
}

int BountyItemAsset::GetPrice(CurrencyType currency) const { return GoldPriceIn(currency, price); }

std::shared_ptr<BountyItem> BountyItemAsset::GetItemInstanceT() const {
  return std::make_shared<BountyItem>(*this);
}

// Doesn't save whether the item is bound.
DefaultStackableData BountyItem::GetDataT() const {
  // The record is filled from the item first and b is cleared afterwards. In the other order, the
  // copy would overwrite the zero.
  DefaultStackableData data(*this);
  data.b = 0;
  return data;
}

// Takes over only the lock and the amount, so a b that is set in a record has no effect here.
void BountyItem::SetDataT(const DefaultStackableData& data) {
  SetLocked(data.locked);
  SetAmount(data.amount);
}

}  // namespace game
