/*
 * Builds the effect factory for a list of assets, or an empty factory if there are none.
 */
#include "game/effects/status/EffectAsset.h"

#include "engine/content/Describe.h"
#include "game/effects/status/Effect.h"

namespace game {

ENGINE_CLASS(EffectAsset);

EffectFactory GetEffects(const std::vector<Chanceable<engine::Ref<EffectAsset>>>& assets) {
  if (assets.empty()) return {};
  // Captures the list by copy, so the factory can outlive the caller's vector.
  return [assets] {
    std::vector<std::shared_ptr<Effect>> effects;
    for (const auto& asset : Roll(assets)) effects.push_back(asset->GetEffect());
    return effects;
  };
}

}  // namespace game
