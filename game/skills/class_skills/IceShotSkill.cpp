/*
 * Holds the numbers and texts of a skill that fires an ice projectile. The member freezingDuration
 * links the parts: the rank rows name it, the first effect uses it and the description prints it.
 * The action itself stands in the header and just loads and shoots.
 */
#include "game/skills/class_skills/IceShotSkill.h"

#include "engine/content/Describe.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(IceShotSkill);

IceShotSkill::IceShotSkill() {
  damageMultip = 3;
  baseManaCost = 25;
  attackType = AttackType::Spell;
  damageType = DamageType::Cold;
}

void IceShotSkill::Describe(engine::Description<IceShotSkill>& d) {
  d.Base<ShotSkill>().Field("freezingDuration", &IceShotSkill::freezingDuration);
}

RankProgression IceShotSkill::Ranks() {
  return {{2, "Damage", damageMultip, Share(10)},
          {3, "FreezingDuration", freezingDuration, Share(15)},
          {4, "Damage", damageMultip, Share(15)},
          {5, "FreezingDuration", freezingDuration, Share(20)},
          {6, "Damage", damageMultip, Share(20)}};
}

EffectSpecs IceShotSkill::Effects() const {
  // Frost has a fixed 8 that no rank row names; the freeze follows freezingDuration.
  return {{EffectKind::Freezing, freezingDuration}, {EffectKind::Frost, 8}};
}

std::string IceShotSkill::GetDescription() const {
  return GetDamageLines() + GetDurationString("FreezingDuration", freezingDuration) + "\n" +
         GetDefaultDescription();
}

}  // namespace game
