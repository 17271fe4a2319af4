#pragma once

#include "game/characters/stats/StatModifier.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/status/Effect.h"

namespace game {

class PassiveSkillAsset;

// Better stats, and passive skills, for a while. The values may grow with the player's level, also
// when somebody else gets the buff.
class BuffAsset : public EffectAssetWithId {
 public:
  std::shared_ptr<Effect> GetEffect() const override;
  // With the player's present level.
  std::vector<StatModifier> GetBaseStatModifiers() const;
  const std::vector<engine::Ref<PassiveSkillAsset>>& PassiveSkillAssets() const {
    return passiveSkillAssets;
  }
  std::string GetDescription() const override;

  static void Describe(engine::Description<BuffAsset>& d);

 private:
  bool levelDependent = false;
  std::vector<StatModifier> baseStatModifiers;
  std::vector<engine::Ref<PassiveSkillAsset>> passiveSkillAssets;
};

// An effect that can be saved, since it knows its asset.
class Buff : public Effect {
 public:
  explicit Buff(const BuffAsset& buffAsset);
  const EffectAssetWithId& Asset() const { return *asset; }

 private:
  engine::Ref<const EffectAssetWithId> asset;
};

}  // namespace game
