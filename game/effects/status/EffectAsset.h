#pragma once

#include <memory>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/damage/HitData.h"
#include "game/foundation/Chanceable.h"

namespace game {

// An effect that is set in the JSON. GetEffect makes a new Effect for each character that gets it.
class EffectAsset : public engine::Asset {
 public:
  virtual std::shared_ptr<Effect> GetEffect() const = 0;

  static void Describe(engine::Description<EffectAsset>&) {}
};

// Makes a factory for the effects of a hit. The factory rolls the chance of each effect anew for
// every target.
EffectFactory GetEffects(const std::vector<Chanceable<engine::Ref<EffectAsset>>>& assets);

}  // namespace game
