/*
 * Defines a row of fire explosions that starts near the caster and runs to the side the caster
 * faces. FindPoints supplies the places, while Effects supplies the knock-back, the stun and, at
 * high rank, the burning that GetDescription also lists.
 */
#include "game/skills/class_skills/EruptionSkill.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(EruptionSkill);

namespace {

// Shared by Effects and GetDescription, so that the text mentions burning at exactly the ranks
// that have it.
constexpr int burnsFrom = 6;

}  // namespace

EruptionSkill::EruptionSkill() {
  damageMultip = 6;
  baseManaCost = 25;
  damageType = DamageType::Fire;
}

void EruptionSkill::Describe(engine::Description<EruptionSkill>& d) { d.Base<GroundRowSkill>(); }

RankProgression EruptionSkill::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "StunDuration", stunDuration, Plus(1, "sec")},
          {4, "Damage", damageMultip, Share(15)},
          {5, "Cooldown", cooldownDuration, Times(0.7f)}};
}

EffectSpecs EruptionSkill::Effects() const {
  return {KnockBackFrom(&Object(), {150, 150}),
          {EffectKind::Stun, stunDuration},
          EffectSpec{EffectKind::Burning, 5, BurningDamage()}.From(burnsFrom)};
}

void EruptionSkill::FindPoints(std::vector<engine::Vector2>& points) const {
  // The finder gets a plain sign, and a DirX of 0 counts as left.
  spaceFinder.GetPoints(Owner().Object().Position(), DirX() > 0 ? 1 : -1, amount, startOffset,
                        spaceBetween, points);
}

std::string EruptionSkill::GetDescription() const {
  std::string text = GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n";
  if (Rank() >= burnsFrom) {
    text += GetValueString("BurningDamage", GetDamageString(BurningDamage(), damageType)) + "\n";
  }
  return text + GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
}

}  // namespace game
