#include "game/skills/bases/SweepingSkill.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/skills/SkillTexts.h"

namespace game {

void SweepingSkill::Describe(engine::Description<SweepingSkill>& d) {
  d.Base<AttackSkill>()
      .Field("hitEvery", &SweepingSkill::hitEvery)
      .Field("duration", &SweepingSkill::duration)
      .Needed("overlapTrigger", &SweepingSkill::overlapTrigger);
}

void SweepingSkill::Sweep() { HitAll(*overlapTrigger); }

engine::Routine SweepingSkill::OnLongAction() {
  // Strikes can only come at physics steps. If a strike comes a little late for that reason, the
  // next pause is shorter by the same time. Otherwise the strikes would come too slowly.
  constexpr double step = engine::Clock::stepLength;
  constexpr double almostNow = step / 100;
  double untilHit = strikesAtOnce ? step : HitEvery();
  for (std::int64_t done = 0; done < engine::Clock::StepsIn(Duration()); ++done) {
    untilHit -= step;
    if (untilHit < almostNow) {
      untilHit += HitEvery();
      Sweep();
    }
    WhileSweeping();
    co_yield engine::NextStep{};
  }
}

std::string SweepingSkill::GetDescription() const {
  return GetDamageLines() + GetDurationString("Duration", Duration()) + "\n" +
         GetDurationString("HitEvery", HitEvery()) + "\n" + GetDefaultDescription();
}

}  // namespace game
