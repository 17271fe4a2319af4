#pragma once

#include "game/characters/stats/StatModifier.h"
#include "game/effects/assets/EffectAssetWithId.h"
#include "game/effects/status/Effect.h"

namespace game {

class PassiveSkillAsset;

// Improves stats and gives passive skills for a while. With levelDependent the values grow with the
// level of the player's hero, even when another character gets the buff.
class BuffAsset : public EffectAssetWithId {
 public:
  std::shared_ptr<Effect> GetEffect() const override;
  // Returns the stat changes, computed for the hero's current level.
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

// The effect that a BuffAsset makes. It keeps a reference to that asset, because save files refer
// to the effect by the asset's id.
class Buff : public Effect {
 public:
  explicit Buff(const BuffAsset& buffAsset);
  const EffectAssetWithId& Asset() const { return *asset; }

 private:
  engine::Ref<const EffectAssetWithId> asset;
};

}  // namespace game
