/*
 * Registers the asset class and ties its three filter lists to content fields of the same names,
 * so renaming a field breaks existing content.
 */
#include "game/items/deprecated/GlobalFilterAsset.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(GlobalFilterAsset);

void GlobalFilterAsset::Describe(engine::Description<GlobalFilterAsset>& d) {
  d.Field("typeFilterAssets", &GlobalFilterAsset::typeFilterAssets)
      .Field("rarityFilterAssets", &GlobalFilterAsset::rarityFilterAssets)
      .Field("otherFilterAssets", &GlobalFilterAsset::otherFilterAssets);
}

}  // namespace game
