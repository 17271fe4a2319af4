#pragma once

#include <memory>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/damage/HitData.h"
#include "game/foundation/Chanceable.h"

namespace game {

// An effect that content describes. Makes a new one for everybody who gets it.
class EffectAsset : public engine::Asset {
 public:
  virtual std::shared_ptr<Effect> GetEffect() const = 0;

  static void Describe(engine::Description<EffectAsset>&) {}
};

// What a hit with these brings: each target rolls the chances anew.
EffectFactory GetEffects(const std::vector<Chanceable<engine::Ref<EffectAsset>>>& assets);

}  // namespace game
