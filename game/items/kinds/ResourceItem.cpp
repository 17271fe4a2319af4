/*
 * Supplies the description, price, instances and melt yield of resource items. ResourceItemBase
 * holds the shared data, while a ResourceItem has its own amount, lock and bound state. A new
 * instance starts with the asset's default binding, and SetDataT later replaces it with the saved
 * one.
 */
#include "game/items/kinds/ResourceItem.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/items/ObjectType.h"
#include "game/items/money/Currencies.h"

namespace game {

ENGINE_CLASS(ResourceItemBase);

using ResourceBaseType = ObjectTypeOf<ResourceItemBase>;
ENGINE_CLASS(ResourceBaseType);
using IResourceItemType = ObjectTypeOf<IResource>;
ENGINE_CLASS(IResourceItemType);

void ResourceItemBase::Describe(engine::Description<ResourceItemBase>& d) {
  d.Base<ExtendedItemAsset>()
      .Field("stackable", &ResourceItemBase::stackable)
      .Field("price", &ResourceItemBase::price)
      .Field("descriptionKey", &ResourceItemBase::descriptionKey)
      .NamesText()
      .Field("boundByDefault", &ResourceItemBase::boundByDefault)
      .Field("values", &ResourceItemBase::values);
}

std::string ResourceItemBase::GetDescription() const {
  return descriptionKey.empty() ? ItemAsset::GetDescription() : Localize(descriptionKey);
}

int ResourceItemBase::GetPrice(CurrencyType currency) const { return GoldPriceIn(currency, price); }

std::shared_ptr<ResourceItem> ResourceItemBase::GetItemInstanceT() const {
  auto item = std::make_shared<ResourceItem>(*this);
  // The constructor knows nothing of boundByDefault, so an instance made in another way than
  // through this method doesn't get the default.
  item->SetBound(boundByDefault);
  return item;
}

ItemAssetInfo ResourceItem::GetMeltResource() const {
  return MeltResourceOf(ItemAssetT().Values(), Amount());
}

// The saved bound state wins over boundByDefault, so changing the default in the asset doesn't
// alter items that are loaded from a save.
void ResourceItem::SetDataT(const DefaultStackableData& data) {
  SetLocked(data.locked);
  SetAmount(data.amount);
  SetBound(data.Bound());
}

}  // namespace game
