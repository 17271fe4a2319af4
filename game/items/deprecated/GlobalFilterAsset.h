#pragma once

#include <vector>

#include "engine/object/Ref.h"
#include "game/items/filters/FilterAsset.h"

namespace game {

// Lists all filters that a player can choose. No content file (JSON) has such a list at present.
class GlobalFilterAsset : public engine::Asset {
 public:
  std::vector<engine::Ref<TypeFilterAsset>> typeFilterAssets;
  std::vector<engine::Ref<RarityFilterAsset>> rarityFilterAssets;
  std::vector<engine::Ref<FilterAsset>> otherFilterAssets;

  static void Describe(engine::Description<GlobalFilterAsset>& d);
};

}  // namespace game
