#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;
class SoundPlayerBase;

// When a strike plays its sound.
ENGINE_ENUM(PlaySoundOn, int, NoSound, CastStart, Hit);

// Hits all enemies inside a shape in front of the caster.
class MeleeStrike : public AttackSkill {
 public:
  MeleeStrike() { animatorTriggerName = "MeleeAttack"; }
  std::string GetDescription() const override;

  static void Describe(engine::Description<MeleeStrike>& d);

 protected:
  void OnBeforeCast() override;
  void OnAction() override;
  virtual void Strike();

  engine::Ref<OverlapTrigger> overlapTrigger;

 private:
  void PlaySound(PlaySoundOn moment);

  PlaySoundOn playSoundOn = PlaySoundOn::CastStart;
  engine::Ref<SoundPlayerBase> soundPlayer;
  engine::AuthoredEvent<> beforeCastEvent;
};

// Whether a strike hits all enemies inside its shape, or only the first that doesn't evade.
ENGINE_ENUM(HitType, int, Single, AOE);

// The strike of companions. With the stat HealOwnerOnHit, each hit heals the companion's owner.
class MeleeStrikeOld : public MeleeStrike {
 public:
  static void Describe(engine::Description<MeleeStrikeOld>& d);

 protected:
  void Strike() override;

 private:
  void TryHealOwner() const;

  HitType hitType = HitType::AOE;
};

}  // namespace game
