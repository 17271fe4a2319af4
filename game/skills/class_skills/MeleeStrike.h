#pragma once

#include "game/skills/extensions/AttackSkill.h"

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

 private:
  void PlaySound(PlaySoundOn moment);

  engine::Ref<OverlapTrigger> overlapTrigger;
  PlaySoundOn playSoundOn = PlaySoundOn::CastStart;
  engine::Ref<SoundPlayerBase> soundPlayer;
  engine::AuthoredEvent<> beforeCastEvent;
};

}  // namespace game
