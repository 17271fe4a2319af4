/*
 * Warns of an attack and then carries it out on the same trigger. The phase before the cast limits
 * the caster's movement where needed and marks the trigger's bounds; the action hits what the
 * trigger holds by then.
 */
#include "game/skills/class_skills/MeleeStrikeV2.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/Walk.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(MeleeStrikeV2);

void MeleeStrikeV2::Describe(engine::Description<MeleeStrikeV2>& d) {
  d.Base<AttackSkill>()
      .Field("blockFlip", &MeleeStrikeV2::blockFlip)
      .Needed("overlapTrigger", &MeleeStrikeV2::overlapTrigger);
}

void MeleeStrikeV2::OnBeforeCast() {
  if (blockFlip) OverrideBody().Facing();
  // Stop a flying attacker first, so that the attack lands where its marker is shown.
  if (dynamic_cast<FlyWalk*>(Owner().Walk())) {
    // Reached only with a FlyWalk. For other kinds of Walk the cast gives null, and the velocity
    // stays as it is.
    OverrideBody().Movement();
    Walk().SetVelocityManually({});
  }
  Mark(overlapTrigger->Bounds(), &Object());
}

void MeleeStrikeV2::OnAction() { HitAll(*overlapTrigger); }

std::string MeleeStrikeV2::GetDescription() const {
  return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
