// Series of attacks: either one attack for each cast, or several in one cast.
#include "engine/content/Describe.h"
#include "engine/content/Reader.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/ContactSkill.h"

namespace game {
namespace {

// One attack of a series.
struct AttackSerie {
  // castStart and castEnd become the base durations of the cast while this attack is the current
  // one.
  float castStart = 0;
  float castEnd = 0;
  // Multiplied by the skill's damagePower, which is the part that ranks raise.
  float damageMultip = 1;
  // If empty, the cast sets no trigger in the animator.
  std::string animatorTriggerName;
  engine::Ref<OverlapTrigger> overlapTrigger;
  // These come in addition to the slowness that the skill itself gives from rank 3 on.
  EffectSpecs effects;
  engine::AuthoredEvent<> beforeCastAction;
  engine::AuthoredEvent<> hitEvent;     // raised for each enemy in reach, even if it evades
  engine::AuthoredEvent<> hitAnyEvent;  // raised once, if any enemy was in reach

  static void Describe(engine::Description<AttackSerie>& d) {
    d.Field("castStart", &AttackSerie::castStart)
        .Field("castEnd", &AttackSerie::castEnd)
        .Field("damageMultip", &AttackSerie::damageMultip)
        .Field("animatorTriggerName", &AttackSerie::animatorTriggerName)
        .Needed("overlapTrigger", &AttackSerie::overlapTrigger)
        .Field("effects", &AttackSerie::effects)
        .Field("beforeCastAction", &AttackSerie::beforeCastAction)
        .Field("hitEvent", &AttackSerie::hitEvent)
        .Field("hitAnyEvent", &AttackSerie::hitAnyEvent);
  }
};

// Each cast makes the next attack of the series. After longestPause without a cast, the series
// starts from its first attack.
class AttactSeriesSkill : public AttackSkill {
 public:
  AttactSeriesSkill() { feltWhenEvaded = Felt::Hit; }

  engine::AuthoredEvent<> HitAnyEvent;  // raised after each attack that had an enemy in reach

  // The durations belong to current, which OnBeforeCast sets. They are right for a cast only once
  // OnBeforeCast has run, and until then they are those of the previous attack.
  float BaseCastDuration() const override { return series[current].castStart; }
  float BaseCastEndDuration() const override { return series[current].castEnd; }
  std::string GetDescription() const override {
    // Uses next and not current, so that the player reads the damage of the attack that the next
    // cast will make. DamageMultip can't serve here, because it is about the current one.
    const float ofNext = series[next].damageMultip * damagePower;
    return GetValueString("Damage", GetDamageString(ofNext, damageType)) + "\n" +
           GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<AttactSeriesSkill>& d) {
    d.Base<AttackSkill>()
        .Needed("series", &AttactSeriesSkill::series)
        .Field("longestPause", &AttactSeriesSkill::longestPause)
        .Field("hitAnyEvent", &AttactSeriesSkill::HitAnyEvent)
        .AfterReading(&AttactSeriesSkill::CheckPause);
  }

 protected:
  // The description always shows the duration of the first attack, no matter which one comes next.
  float WholeDuration() const override {
    return ScaleCast(series.front().castStart + series.front().castEnd);
  }
  RankProgression Ranks() override {
    // Ranks raise damagePower, which scales the whole series, so the proportions between the
    // attacks stay the same.
    return {{2, "Damage", damagePower, Share(10)},
            {4, "Damage", damagePower, Share(15)},
            {5, "Damage", damagePower, Share(20)},
            {6, "Damage", damagePower, Share(25)}};
  }
  float DamageMultip() const override { return series[current].damageMultip * damagePower; }
  EffectSpecs Effects() const override {
    // The list is built anew for each call, so the rows of the current attack are copied behind
    // the common one and the series itself stays unchanged.
    EffectSpecs rows{EffectSpec{EffectKind::Slowness, 0.5f, 25, 3}.From(3)};
    const EffectSpecs& own = series[current].effects;
    rows.insert(rows.end(), own.begin(), own.end());
    return rows;
  }
  // Only next goes back to the start. The attack in progress keeps its durations, damage and
  // effects, because those depend on current.
  void OnUpdate() override {
    sinceLast += Time().Delta();
    if (sinceLast > longestPause) next = 0;
  }
  void OnBeforeCast() override {
    sinceLast = 0;
    // Take next before moving it on. With three attacks, current runs through 0, 1, 2 and then 0
    // again. The series must have at least one attack, because the remainder is taken by its size.
    current = next;
    next = (next + 1) % series.size();
    const AttackSerie& blow = series[current];
    if (!blow.animatorTriggerName.empty()) Animator().SetTrigger(blow.animatorTriggerName);
    blow.beforeCastAction();
  }
  void OnAction() override {
    const AttackSerie& blow = series[current];
    bool anyMet = false;
    // The enemy counts as met before the damage is tried, so evading it doesn't suppress the
    // events. Colliders that belong to no enemy are skipped. The events for the attack as a whole
    // wait until the loop is over, and the attack's own comes before that of the skill.
    for (engine::Collider* each : blow.overlapTrigger->GetColliders()) {
      if (!FindEnemy(*each)) continue;
      anyMet = true;
      TryDealDamage(*each);
      blow.hitEvent();
    }
    if (!anyMet) return;
    blow.hitAnyEvent();
    HitAnyEvent();
  }

 private:
  void CheckPause(const engine::Reader& reader) {
    // A series can go on if the cooldown is shorter than longestPause, or if there are enough
    // charges for all its attacks. For example, a cooldown of 2 seconds with a pause of 1 is
    // accepted for three attacks with three charges, but not with two.
    if (cooldownDuration < longestPause || charges >= static_cast<int>(series.size())) return;
    reader.Complain(
        "the cooldown is longer than longestPause, so each cast would be the first attack");
  }

  std::vector<AttackSerie> series;
  float longestPause = 1;  // seconds from the beginning of one attack to that of the next
  CachedFloat damagePower = 1;
  // The attack of the latest cast, while next is the one that the following cast will make. They
  // are separate because next may be reset or moved on while current is still needed.
  std::size_t current = 0;
  std::size_t next = 0;
  float sinceLast = 0;
};
ENGINE_CLASS(AttactSeriesSkill);

// Like AttactSeriesSkill, but each attack hits the enemies whom the edge of a weapon touches during
// one physics step.
//
// Each attack takes as long as the JSON sets for the attack after it. This is because OnBeforeCast
// increases timesInRow before the durations are read.
class BaseStrike : public ContactSkill {
 public:
  struct Serie {
    float damageMultip = 1;
    float baseCastDuration = 0;
    float baseCastEndDuration = 0;
    std::string animationTriggerName;

    static void Describe(engine::Description<Serie>& d) {
      d.Field("damageMultip", &Serie::damageMultip)
          .Field("baseCastDuration", &Serie::baseCastDuration)
          .Field("baseCastEndDuration", &Serie::baseCastEndDuration)
          .Field("animationTriggerName", &Serie::animationTriggerName);
    }
  };

  BaseStrike() { feltWhenEvaded = Felt::Shake; }

  float BaseCastDuration() const override { return series[timesInRow].baseCastDuration; }
  float BaseCastEndDuration() const override { return series[timesInRow].baseCastEndDuration; }
  std::string GetDescription() const override {
    // Outside OnBeforeCast, timesInRow already points to the attack that comes next, so this is
    // the damage of the next cast.
    const float ofNext = series[timesInRow].damageMultip * damagePower;
    return GetValueString("Damage", GetDamageString(ofNext, damageType)) + "\n" +
           GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<BaseStrike>& d) {
    d.Base<ContactSkill>().Needed("series", &BaseStrike::series);
  }

 protected:
  RankProgression Ranks() override {
    // Ranks 3 and 5 have no row, because they bring the slowness and the bleeding in Effects.
    return {{2, "Damage", damagePower, Share(10)},
            {4, "Damage", damagePower, Share(15)},
            {6, "Damage", damagePower, Share(25)}};
  }
  // Uses the multiplier that OnBeforeCast stored, because timesInRow has moved on to the next
  // attack by the time of the hit.
  float DamageMultip() const override { return ownMultip * damagePower; }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 0.5f, 25, 3}.From(3),
            EffectSpec{EffectKind::Bleeding, 5, 0.5f, 5}.From(5)};
  }
  void OnUpdate() override {
    // The countdown begins at 0 and may run below it. Until a cast sets it again, each update just
    // keeps timesInRow at the first attack.
    untilReset -= Time().Delta();
    if (untilReset <= 0) timesInRow = 0;
  }
  void OnBeforeCast() override {
    constexpr float longestPause = 0.5f;
    const Serie& blow = series[timesInRow];
    // Store the multiplier and set the trigger before timesInRow moves on, as both belong to this
    // attack.
    ownMultip = blow.damageMultip;
    if (!blow.animationTriggerName.empty()) Animator().SetTrigger(blow.animationTriggerName);
    timesInRow = (timesInRow + 1) % series.size();
    // Must come after the step above, so that the countdown uses the same durations as the cast.
    // It covers the cast, its end and then half a second: with 0.2 and 0.3 seconds, the series
    // starts over 1 second after this point.
    untilReset = CastDuration() + CastEndDuration() + longestPause;
  }
  engine::Routine OnLongAction() override {
    // Renew giveRage before arming, because OnContact calls it, and calling an empty std::function
    // throws an exception.
    giveRage = RageOnce(5);
    SetArmed(true);
    co_yield engine::NextStep{};
  }
  void OnContact() override { giveRage(); }

 private:
  std::vector<Serie> series;
  CachedFloat damagePower = 1;
  float ownMultip = 1;
  std::size_t timesInRow = 0;
  float untilReset = 0;
  std::function<void()> giveRage;
};
ENGINE_CLASS(BaseStrike);

// Hits enemies by touching them. Sometimes stuns or numbs them.
class ElectricStrike : public ContactSkill {
 public:
  ElectricStrike() {
    animatorTriggerName = "AttackCast";
    damageType = DamageType::Magic;
  }

  static void Describe(engine::Description<ElectricStrike>& d) { d.Base<ContactSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Times(1.1f)},
            {3, "Numbness", numbness, Plus(2, "sec")},
            {4, "Damage", damageMultip, Times(1.2f)},
            {5, "Chance", chance, Plus(5, "%")},
            {6, "Chance", chance, Plus(5, "%")}};
  }
  EffectSpecs Effects() const override {
    // Both effects share one chance field. It starts at 10 percent, and ranks 5 and 6 raise it to
    // 15 and then 20.
    return {{EffectKind::Stun, 1, 0, 0, chance}, {EffectKind::Numbness, numbness, 0, 0, chance}};
  }
  engine::Routine OnLongAction() override {
    // Arm the weapon, then wait for one step, in which it can touch enemies.
    SetArmed(true);
    co_yield engine::NextStep{};
  }

 private:
  CachedFloat chance = 10;
  CachedFloat numbness = 3;
};
ENGINE_CLASS(ElectricStrike);

// Makes several attacks in one cast.
class StrikeSeries : public AttackSkill {
 public:
  struct Serie {
    float delay = 0;  // seconds after the previous attack
    float damageMultip = 1;
    EffectSpecs effects;

    static void Describe(engine::Description<Serie>& d) {
      d.Field("delay", &Serie::delay)
          .Field("damageMultip", &Serie::damageMultip)
          .Field("effects", &Serie::effects);
    }
  };

  StrikeSeries() { feltWhenEvaded = Felt::Shake; }
  std::string GetDescription() const override { return GetDefaultDescription(); }

  static void Describe(engine::Description<StrikeSeries>& d) {
    d.Base<AttackSkill>()
        .Needed("overlapTrigger", &StrikeSeries::overlapTrigger)
        .Needed("series", &StrikeSeries::series)
        .Field("sound", &StrikeSeries::sound);
  }

 protected:
  float ActionDuration() const override {
    // The sum of the waits in OnLongAction. Delays of 0.1, 0.3 and 0.2 seconds make an action of
    // 0.6 seconds.
    float seconds = 0;
    for (const Serie& blow : series) seconds += blow.delay;
    return seconds;
  }
  float DamageMultip() const override {
    // This may be asked with no attacks at all, so an empty series counts as a multiplier of 1.
    return damageMultip * (series.empty() ? 1 : series[current].damageMultip);
  }
  EffectSpecs Effects() const override {
    return series.empty() ? EffectSpecs{} : series[current].effects;
  }
  engine::Routine OnLongAction() override {
    // The loop counts with the member, so that DamageMultip and Effects give the values of the
    // attack being made.
    for (current = 0; current < series.size(); ++current) {
      co_yield engine::Seconds{series[current].delay};
      // Checked after the wait, since the interruption may come during it. Leaving by break still
      // reaches the reset below.
      if (Interrupted()) break;
      HitAll(*overlapTrigger);
      if (sound) GroupSettings{sound}.PlayClip(Object().Position());
    }
    // After a full run current equals series.size(), and DamageMultip and Effects would read past
    // the end.
    current = 0;
  }

 private:
  engine::Ref<OverlapTrigger> overlapTrigger;
  std::vector<Serie> series;
  engine::Ref<SoundGroup> sound;  // played for each attack, even if it hits nobody
  std::size_t current = 0;
};
ENGINE_CLASS(StrikeSeries);

}  // namespace
}  // namespace game
