/*
 * Gives the owner a rage that heals and strengthens, through two skills that share
 * MakeBerserkerRage. BerserkerModeV2 gains energy from damage taken; its OnLongAction applies the
 * rage and drains the energy frame by frame, and OnAfterCast then lets go of the rage.
 * BerserkerMode applies the effect once and leaves it to its duration. GiveRage lets other code
 * add energy.
 */
#include "game/skills/class_skills/BerserkerModeV2.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/CommonBehaviours.h"
#include "game/effects/kinds/KindBehaviours.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/presentation/visuals/SpriteAfterImage.h"
#include "game/skills/SkillTexts.h"

namespace game {

ENGINE_CLASS(BerserkerModeV2);
ENGINE_CLASS(BerserkerMode);

void BerserkerModeV2::Describe(engine::Description<BerserkerModeV2>& d) {
  d.Base<EnergySkill>()
      .Field("baseDuration", &BerserkerModeV2::duration)
      .Field("baseHealPer", &BerserkerModeV2::healPer);
}

void BerserkerModeV2::OnInitialized() {
  EnergySkill::OnInitialized();
  Owner().Stats().health.DamageTakenEvent.Add(this, &BerserkerModeV2::OnDamageTaken);
}

RankProgression BerserkerModeV2::Ranks() {
  // Each of these ranks adds 1 to healPer, a third of its first value. Show the third: the
  // description gives the healing in health points, and "+1 %" would look like 1 % more of them.
  constexpr float third = 100.0f / 3;
  return {{2, "Healing", healPer, Share(third)},
          {3, "Healing", healPer, Share(third)},
          {4, "AttackSpeed", attackSpeed, Plus(25)},
          {5, "AttackSpeed", attackSpeed, Plus(25)},
          {6, "Damage", damage, Plus(10, "%")}};
}

void BerserkerModeV2::OnDamageTaken(const HitResult& hit) {
  constexpr float energyPerPercent = 2;
  // Damage during the rage gives no energy, otherwise each hit would prolong the loop in
  // OnLongAction.
  if (InUse()) return;
  // A hit that FlatValueToPer puts at 10 percent gives 2 * 10 = 20 energy.
  ChangeEnergy(energyPerPercent * FlatValueToPer(Owner().Stats().health, hit.damage));
}

std::shared_ptr<Effect> MakeBerserkerRage(const Character& character, float duration, float healPer,
                                          float attackSpeed, float damage) {
  constexpr float damageReduction = 50;
  auto effect = MakeEffect(EffectKind::BerserkerRage, duration, damageReduction);
  effect->AddBehaviour(std::make_unique<Switch>(
      engine::Ref<engine::Component>(character.Object().GetInChildren<SpriteAfterImage>(true))));
  effect->AddBehaviour(
      std::make_unique<HealOverTime>(HealOverTime::Kind::HealthPer, 1.0f, healPer));
  auto change = [&effect](StatName stat, float value, ModifierType type) {
    // A bonus of zero adds no behaviour. With the default values, attackSpeed is 0 before rank 4,
    // so the rage leaves the attack speed alone until then.
    if (value > 0) effect->AddBehaviour(std::make_unique<StatChange>(stat, value, type, true));
  };
  change(StatName::AttackSpeed, attackSpeed, ModifierType::Flat);
  change(StatName::Damage, damage, ModifierType::Percent);
  // This bonus comes from the character's own stat and is separate from the skill's. It is read
  // once, so a change of the stat during the rage has no effect on this bonus.
  change(StatName::Damage, character.Stats().GetStatValue(StatName::AdditionalBerserkerDamageDealt),
         ModifierType::Percent);
  return effect;
}

engine::Routine BerserkerModeV2::OnLongAction() {
  constexpr float drainedPerSecond = 10;
  // Kept in a member because OnAfterCast needs the same effect again.
  rage = MakeBerserkerRage(Owner(), duration, healPer, attackSpeed, damage);
  // The rage ends when the energy is used up, not after its duration.
  rage->SetDurationType(DurationType::Manual);
  Owner().Effectable().TryApplyEffect(rage);
  // At 10 energy per second, 50 energy lasts about 5 seconds. The wait comes before the drain, so
  // the frame in which the rage starts costs nothing.
  while (CurrentEnergy > 0) {
    co_yield engine::NextFrame{};
    ChangeEnergy(-drainedPerSecond * Time().Delta());
  }
}

void BerserkerModeV2::OnAfterCast() {
  // The pointer is null if the cast ends before OnLongAction has made a rage. Clearing it
  // afterwards keeps a later cast from touching the old effect.
  if (rage) rage->ResetDuration();
  rage.reset();
}

std::string BerserkerModeV2::GetDescription() const {
  return GetValueString("Healing", Owner().Stats().health.GetHealthPer(healPer)) + "\n" +
         GetDurationString("Duration", duration) + "\n" + GetDefaultDescription();
}

void BerserkerMode::Describe(engine::Description<BerserkerMode>& d) {
  d.Base<ExtendedSkill>()
      .Field("baseDuration", &BerserkerMode::duration)
      .Field("baseHealPer", &BerserkerMode::healPer);
}

// Rank 6 adds a quarter to the duration, so the default of 10 seconds becomes 12.5.
RankProgression BerserkerMode::Ranks() {
  return {{2, "Healing", healPer, Plus(1, "%")},
          {3, "Healing", healPer, Plus(1, "%")},
          {4, "AttackSpeed", attackSpeed, Plus(25)},
          {5, "AttackSpeed", attackSpeed, Plus(25)},
          {6, "Duration", duration, Share(25)}};
}

void BerserkerMode::OnAction() {
  // The last argument is 0, so the skill itself adds no damage; the bonus from
  // AdditionalBerserkerDamageDealt still counts. The duration type isn't set to Manual here, so no
  // reference to the effect has to be kept.
  Owner().Effectable().TryApplyEffect(
      MakeBerserkerRage(Owner(), duration, healPer, attackSpeed, 0));
}

std::string BerserkerMode::GetDescription() const {
  return GetValueString("Healing", Owner().Stats().health.GetHealthPer(healPer)) + "\n" +
         GetDurationString("Duration", duration) + "\n" + GetDefaultDescription();
}

bool GiveRage(const Character& character, float energy) {
  bool given = false;
  for (Skill* skill : character.Skills()) {
    // The cast gives null for all other skills, BerserkerMode among them, as it doesn't derive
    // from BerserkerModeV2.
    auto* berserker = dynamic_cast<BerserkerModeV2*>(skill);
    if (!berserker || berserker->InUse()) continue;
    berserker->ChangeEnergy(energy);
    given = true;
  }
  return given;
}

}  // namespace game
