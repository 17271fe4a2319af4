#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "game/effects/status/EffectAsset.h"
#include "game/skills/extensions/ExtendedSkill.h"

namespace game {

class OverlapTrigger;
class SoundPlayerBase;

// When a strike, a mine or a summoning skill is heard.
ENGINE_ENUM(PlaySoundOn, int, NoSound, CastStart, Hit);

// Hits all enemies who are inside a shape in front of the caster.
class MeleeStrike : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<MeleeStrike>& d);

 protected:
  void OnRankChanged() override { SetBaseManaCost(manaCost); }
  void OnBeforeCast() override;
  void OnAction() override;

 private:
  void TryDealDamage(engine::Collider& target);
  void PlaySound(PlaySoundOn moment);

  float damageMultip = 1;
  AttackType attackType = AttackType::Melee;
  DamageType damageType = DamageType::Physic;
  int manaCost = 0;
  engine::Ref<OverlapTrigger> overlapTrigger;
  std::string animationTriggerName = "MeleeAttack";
  PlaySoundOn playSoundOn = PlaySoundOn::CastStart;
  engine::Ref<SoundPlayerBase> soundPlayer;
  std::vector<Chanceable<engine::Ref<EffectAsset>>> effectAssets;
  engine::AuthoredEvent<> beforeCastEvent;
};

}  // namespace game
