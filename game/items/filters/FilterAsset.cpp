/*
 * Decides whether an item passes a filter. Filtrate makes the checks that all filters share and
 * only then calls Passes of the concrete class, so Passes gets an ItemInstance that exists and
 * isn't blocked.
 */
#include "game/items/filters/FilterAsset.h"

#include "engine/content/Describe.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemInstance.h"
#include "game/items/ObjectType.h"

namespace game {

ENGINE_CLASS(TypeFilterAsset);
ENGINE_CLASS(RarityFilterAsset);
ENGINE_CLASS(SubrarityFilterAsset);
ENGINE_CLASS(LockedStatusFilter);

bool FilterAsset::Filtrate(const Item* item) const {
  // The cast gives null both for a null item and for an Item that isn't an ItemInstance, so one
  // check covers both.
  auto* instance = dynamic_cast<const ItemInstance*>(item);
  return instance && !instance->Blocked() && Passes(*instance);
}

void TypeFilterAsset::Describe(engine::Description<TypeFilterAsset>& d) {
  d.Base<DataAssetWithId>().Needed("type", &TypeFilterAsset::type);
}
bool TypeFilterAsset::Passes(const ItemInstance& item) const { return type->Includes(item); }

void RarityFilterAsset::Describe(engine::Description<RarityFilterAsset>& d) {
  d.Base<DataAssetWithId>().Needed("rarity", &RarityFilterAsset::rarity);
}
bool RarityFilterAsset::Passes(const ItemInstance& item) const { return item.Rarity() == rarity; }

void SubrarityFilterAsset::Describe(engine::Description<SubrarityFilterAsset>& d) {
  d.Base<DataAssetWithId>()
      .Needed("subrarity", &SubrarityFilterAsset::subrarity)
      .Field("allOthers", &SubrarityFilterAsset::allOthers);
}
bool SubrarityFilterAsset::Passes(const ItemInstance& item) const {
  // The inequality of two bools flips the result when allOthers is true: then the chosen subrarity
  // fails and every different one passes.
  return (item.Subrarity() == subrarity) != allOthers;
}

void LockedStatusFilter::Describe(engine::Description<LockedStatusFilter>& d) {
  d.Base<DataAssetWithId>().Field("status", &LockedStatusFilter::status);
}
bool LockedStatusFilter::Passes(const ItemInstance& item) const { return item.Locked() == status; }

}  // namespace game
