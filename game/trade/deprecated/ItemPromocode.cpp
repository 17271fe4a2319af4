/*
 * Loads a promo code from an asset's fields and, when it is used, passes its items to GiveItems
 * and returns that answer.
 */
#include "game/trade/deprecated/ItemPromocode.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ItemPromocode);

void ItemPromocode::Describe(engine::Description<ItemPromocode>& d) {
  d.Field("type", &ItemPromocode::type)
      .Field("hash", &ItemPromocode::hash)
      .Field("itemBasesInfo", &ItemPromocode::itemBasesInfo);
}

ApplyCallback ItemPromocode::TryUse(Player& user) const { return GiveItems(user, itemBasesInfo); }

}  // namespace game
