/*
 * Turns the caster invisible through a single effect that carries both the duration and the speed
 * bonus. The length of the long action is tied to that effect, not to a timer of its own.
 */
#include "game/skills/class_skills/Invisibility.h"

#include "engine/content/Describe.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(Invisibility);

void Invisibility::Describe(engine::Description<Invisibility>& d) {
  d.Base<ExtendedSkill>()
      .Field("duration", &Invisibility::duration)
      .Field("speedBonusPer", &Invisibility::speedBonusPer);
}

RankProgression Invisibility::Ranks() {
  return {{2, "Duration", duration, Share(15)},
          {3, "Speed", speedBonusPer, Plus(10)},
          {4, "Duration", duration, Share(20)},
          {5, "Speed", speedBonusPer, Plus(15)},
          {6, "Duration", duration, Share(25)}};
}

// This is a plain function, not a coroutine, so the effect is made as soon as it is called. The
// caller then gets the routine that LastAsLongAs returns.
engine::Routine Invisibility::OnLongAction() {
  auto effect = MakeEffect(EffectKind::Invisibility, duration, speedBonusPer);
  effect->SetSortingOrder(1);
  return LastAsLongAs(effect);
}

std::string Invisibility::GetDescription() const {
  return GetDurationString("Duration", duration) + "\n" + GetDefaultDescription();
}

}  // namespace game
