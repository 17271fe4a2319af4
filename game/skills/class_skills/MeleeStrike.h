#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

class OverlapTrigger;
class SoundPlayerBase;

// When a strike, a mine or a summoning skill is heard.
ENGINE_ENUM(PlaySoundOn, int, NoSound, CastStart, Hit);

// Hits all enemies who are inside a shape in front of the caster.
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

// Hits all in front, or only the first who doesn't evade it.
ENGINE_ENUM(HitType, int, Single, AOE);

// That of pets: it can give their master health.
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
