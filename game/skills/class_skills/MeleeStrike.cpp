#include "game/skills/class_skills/MeleeStrike.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(MeleeStrike);

namespace {

constexpr float shakePower = 3;

}  // namespace

void MeleeStrike::Describe(engine::Description<MeleeStrike>& d) {
  d.Base<ExtendedSkill>()
      .Field("damageMultip", &MeleeStrike::damageMultip)
      .Field("attackType", &MeleeStrike::attackType)
      .Field("damageType", &MeleeStrike::damageType)
      .Field("manaCost", &MeleeStrike::manaCost)
      .Needed("overlapTrigger", &MeleeStrike::overlapTrigger)
      .Field("animationTriggerName", &MeleeStrike::animationTriggerName)
      .Field("playSoundOn", &MeleeStrike::playSoundOn)
      .Field("soundPlayer", &MeleeStrike::soundPlayer)
      .Field("effectAssets", &MeleeStrike::effectAssets)
      .Field("beforeCastEvent", &MeleeStrike::beforeCastEvent);
}

void MeleeStrike::PlaySound(PlaySoundOn moment) {
  if (playSoundOn == moment && soundPlayer) soundPlayer->Play();
}

void MeleeStrike::OnBeforeCast() {
  PlaySound(PlaySoundOn::CastStart);
  if (!animationTriggerName.empty()) Animator().SetTrigger(animationTriggerName);
  beforeCastEvent();
}

void MeleeStrike::OnAction() {
  for (engine::Collider* target : overlapTrigger->GetColliders()) TryDealDamage(*target);
  PlaySound(PlaySoundOn::Hit);
}

void MeleeStrike::TryDealDamage(engine::Collider& target) {
  auto* damageable = target.Object().Get<IDamageable>();
  if (!damageable || !CanBeAttackedBy(*damageable, Owner().Side())) return;
  HitData hit(&Owner(), damageMultip, attackType, damageType, GetEffects(effectAssets));
  if (damageable->TakeDamage(hit)) GlobalEvents::CallShake(shakePower, Object().Position());
}

std::string MeleeStrike::GetDescription() const {
  return GetValueString("Damage", damageMultip * GetDamage(damageType)) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
