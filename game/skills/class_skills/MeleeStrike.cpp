/*
 * Runs a melee attack in two phases that share one overlap trigger. The phase before the cast
 * plays the start sound and fires the authored event; the action strikes, then plays the hit
 * sound. Strike is the virtual step between them, so MeleeStrikeOld changes who gets hit and keeps
 * the rest.
 */
#include "game/skills/class_skills/MeleeStrike.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/stats/StatName.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(MeleeStrike);
ENGINE_CLASS(MeleeStrikeOld);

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

void MeleeStrike::Strike() { HitAll(*overlapTrigger); }

void MeleeStrike::OnAction() {
  Strike();
  // Strike reports no result, so this sound plays even when nobody was hit.
  PlaySound(PlaySoundOn::Hit);
}

std::string MeleeStrike::GetDescription() const {
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
         GetDefaultDescription();
}

void MeleeStrikeOld::Describe(engine::Description<MeleeStrikeOld>& d) {
  d.Base<MeleeStrike>().Field("hitType", &MeleeStrikeOld::hitType);
}

void MeleeStrikeOld::Strike() {
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    // A failed hit doesn't use up a Single strike: if the first collider fails and the second
    // succeeds, the loop ends at the second.
    if (!TryDealDamage(*each)) continue;
    TryHealOwner();
    if (hitType == HitType::Single) return;
  }
}

void MeleeStrikeOld::TryHealOwner() const {
  const float amount = CharacterStats().GetStatValue(StatName::HealOwnerOnHit);
  // The stat is read from the caster, but the healing goes to its master. The cast gives null for
  // a caster that isn't a pet.
  auto* pet = dynamic_cast<PetCharacter*>(&Owner());
  if (amount <= 0 || !pet || !pet->Master()) return;
  pet->Master()->Stats().health.Regenerate(amount, true, true);
}

}  // namespace game
