/*
 * Shoots a single arrow whose damage multiplier is a named SkillStat, so that ranks and modifiers
 * act on the same value.
 */
#include "game/skills/class_skills/BaseShot.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"

namespace game {

ENGINE_CLASS(BaseShot);

BaseShot::BaseShot() {
  animatorTriggerName = "BaseShot";
  damageMultip = 1.15f;
}

void BaseShot::Describe(engine::Description<BaseShot>& d) { d.Base<ShotSkill>(); }

void BaseShot::OnInitialized() {
  // Takes the present damageMultip as the base value. This comes before AddStat, which checks the
  // name.
  damage = SkillStat("DamageMultip", damageMultip);
  Stats.AddStat(damage);
}

RankProgression BaseShot::Ranks() {
  return {{2, "Damage", damage, Share(10)},
          {3, "Damage", damage, Share(15)},
          {4, "Damage", damage, Share(20)},
          {5, "Piercing", pierceTimes, Plus(1)},
          {6, "Piercing", pierceTimes, Plus(1)}};
}

void BaseShot::OnAction() {
  // At most 15 up or down against 500 ahead, a tilt of less than 2 degrees.
  auto aside = static_cast<float>(engine::SharedRandom().Range(-15, 15));
  Shoot(Load(), {500, aside * DirX()});
}

}  // namespace game
