#include "game/skills/class_skills/MeleeStrike.h"

#include "engine/content/Describe.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(MeleeStrike);

void MeleeStrike::Describe(engine::Description<MeleeStrike>& d) {
  d.Base<AttackSkill>()
      .Needed("overlapTrigger", &MeleeStrike::overlapTrigger)
      .Field("playSoundOn", &MeleeStrike::playSoundOn)
      .Field("soundPlayer", &MeleeStrike::soundPlayer)
      .Field("beforeCastEvent", &MeleeStrike::beforeCastEvent);
}

void MeleeStrike::PlaySound(PlaySoundOn moment) {
  if (playSoundOn == moment && soundPlayer) soundPlayer->Play();
}

void MeleeStrike::OnBeforeCast() {
  PlaySound(PlaySoundOn::CastStart);
  beforeCastEvent();
}

void MeleeStrike::OnAction() {
  HitAll(*overlapTrigger);
  PlaySound(PlaySoundOn::Hit);
}

std::string MeleeStrike::GetDescription() const {
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
