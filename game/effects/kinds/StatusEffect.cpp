/*
 * Builds effects from a table that gives each kind its icon, tags, behaviours and rules.
 * MakeEffect leads to the StatusEffect constructor, which finds the row of the kind and lets it
 * add its behaviours to the new effect. A knockback takes a detour through MakeKnockBack, because
 * its behaviour needs a speed and a centre that a row doesn't get. SameKind, SingleResolution and
 * RemoveOnDeath depend on the stored kind, so they still hold after a caller has added behaviours.
 * The effects for plain stat changes at the end don't use the table and have no kind.
 */
#include "game/effects/kinds/StatusEffect.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/EffectFiles.h"
#include "game/effects/kinds/CommonBehaviours.h"
#include "game/effects/kinds/KindBehaviours.h"
#include "game/effects/status/Effectable.h"

namespace game {

ENGINE_CLASS(StatChangeAsset);

namespace {

using enum ModifierType;

// The numbers that a row gets from the caller. Rows whose values are fixed ignore them.
struct Strength {
  float value;
  float frequency;
};

// One row of the table of effect kinds. The row contains everything in which its kind differs from
// others.
struct Row {
  EffectKind kind;
  // The name of the icon. The visual has the same name as the kind.
  const char* icon;
  std::vector<EffectTag> tags;
  // A plain function pointer, so the lambdas in the table can't capture anything. Whatever varies
  // between two effects of a kind has to come in through Strength.
  void (*addBehaviours)(Effect&, Strength);
  // Decides between two effects of a kind that can't exist side by side. Rows that name no rule
  // get Newer.
  SingleResolution resolution = SingleResolution::Newer;
  bool removeOnDeath = false;
};

// Makes a new behaviour and hands its ownership to the effect. The arguments are taken by value,
// so a behaviour never shares them with the caller's variables.
template <class T, class... Arguments>
void Add(Effect& effect, Arguments... arguments) {
  effect.AddBehaviour(std::make_unique<T>(arguments...));
}
void Change(Effect& effect, StatName stat, float value, ModifierType type, bool stackable = true) {
  Add<StatChange>(effect, stat, value, type, stackable);
}
// Lowers the factor that Push::Initialize applies to the upward speed. At 0 it cancels that speed
// even for a push that ignores partial resistance, which a smaller reduction wouldn't do.
void RefuseControl(Effect& effect) {
  Change(effect, StatName::EnemyControlDuration, -100, Multiplier);
}

// An upward speed of this many world units per second keeps the target in the air for a second.
constexpr float pushPerSecond = 275;

// These lists have to stand above the table. Objects in one source file are initialized from top
// to bottom, and the rows copy the lists while the table is being built.
const std::vector<EffectTag> single{EffectTag::Single};
const std::vector<EffectTag> negative{EffectTag::Negative};
const std::vector<EffectTag> control{EffectTag::Negative, EffectTag::Control};
const std::vector<EffectTag> singleControl{EffectTag::Negative, EffectTag::Control,
                                           EffectTag::Single};
constexpr auto longer = SingleResolution::LongerDuration;
constexpr auto stronger = SingleResolution::Stronger;

// The order of the rows is free, because they are found by their kind. Each kind needs exactly one
// row: without one, making the effect throws, and a second one would never be reached.
const Row rows[] = {
    {EffectKind::Healing,
     "HealthRegen",
     {},
     [](Effect& e, Strength s) {
       Add<HealOverTime>(e, HealOverTime::Kind::Health, s.frequency, s.value);
     }},
    {EffectKind::HealingPer,
     "HealthRegen",
     {},
     [](Effect& e, Strength s) {
       Add<HealOverTime>(e, HealOverTime::Kind::HealthPer, s.frequency, s.value);
     }},
    {EffectKind::HealOnce, "HealthRegen", single,
     [](Effect& e, Strength s) { Add<Heal>(e, s.value, false); }},
    {EffectKind::HealOncePer, "HealthRegen", single,
     [](Effect& e, Strength s) { Add<Heal>(e, s.value, true); }},
    // Reduces the damage that the character takes, by the strength in percent. The skill that makes
    // the rage adds further behaviours.
    {EffectKind::BerserkerRage, "Berserker", single,
     [](Effect& e, Strength s) {
       Add<RemoveControlEffects>(e);
       // The behaviour takes a factor, so the percentage is converted: a strength of 30 gives 1 -
       // 0.3 = 0.7, which leaves 70% of the damage.
       Add<DamageTakenChange>(e, 1 - s.value / 100);
       RefuseControl(e);
       Change(e, StatName::AttackSpeed, 50, Flat);
       Change(e, StatName::MovementSpeed, 20, Flat);
       Add<Tint>(e, ColorData(0.85f, 0.35f, 0.35f, {}));
     }},
    {EffectKind::Invisibility, "Invisibility", single,
     [](Effect& e, Strength s) {
       Add<Unreachability>(e);
       Add<Tint>(e, ColorData::Alpha(0.35f));
       // The strength affects only the two speeds. An effect with strength 0 still hides the
       // character, but doesn't make it faster.
       Change(e, StatName::AttackSpeed, s.value, Flat);
       Change(e, StatName::MovementSpeed, s.value, Flat);
     }},
    {EffectKind::ShadowCover, "ShadowCover", single,
     [](Effect& e, Strength s) {
       Add<RemoveControlEffects>(e);
       // Here the strength already is the factor, unlike for BerserkerRage: 0.3 leaves 30% of the
       // damage, and 30 would multiply it by thirty.
       Add<DamageTakenChange>(e, s.value);
       RefuseControl(e);
       Add<Tint>(e, ColorData(0.35f, 0.35f, 0.35f, {}));
     }},
    {EffectKind::ControlImmunity,
     "ControlImmunity",
     {},
     [](Effect& e, Strength) { RefuseControl(e); }},
    {EffectKind::Shift,
     "ControlImmunity",
     {},
     [](Effect& e, Strength) {
       RefuseControl(e);
       // The factor is fixed: 30% of the damage remains, whatever strength is passed.
       Add<DamageTakenChange>(e, 0.3f);
     }},
    {EffectKind::ThirstForBlood,
     "ThirstForBlood",
     {},
     [](Effect& e, Strength) {
       // The only row that sets a stack limit itself. For other kinds, the caller decides whether
       // the effect can be stacked.
       e.SetStackable(10);
       Change(e, StatName::Damage, 2.5f, Percent);
     }},
    {EffectKind::BattleFrenzy,
     "BattleFrenzy",
     {},
     [](Effect& e, Strength) { Change(e, StatName::Damage, 50, Multiplier); }},
    {EffectKind::Rage,
     "Rage",
     {},
     [](Effect& e, Strength) {
       Change(e, StatName::Damage, 25, Percent);
       Change(e, StatName::AttackSpeed, 25, Flat);
       Change(e, StatName::MovementSpeed, 25, Flat);
     }},
    {EffectKind::Adrenaline,
     "Adrenaline",
     {},
     [](Effect& e, Strength) {
       Change(e, StatName::CriticalRate, 50, Multiplier);
       Change(e, StatName::BlockRate, 50, Multiplier);
       Change(e, StatName::AttackSpeed, 50, Flat);
       Change(e, StatName::MovementSpeed, 50, Flat);
     }},
    {EffectKind::RushOfEnergy,
     "RushOfEnergy",
     {},
     [](Effect& e, Strength) { Change(e, StatName::RechargeSpeed, 50, Multiplier); }},
    {EffectKind::Premonition,
     "Premonition",
     {},
     [](Effect& e, Strength) { Add<DamageTakenChange>(e, 0.5f); }},
    {EffectKind::ShieldRestoration,
     "ShieldRegen",
     {},
     [](Effect& e, Strength s) {
       // The interval is always 0.1 seconds. A frequency from the caller has no influence on this
       // kind.
       Add<HealOverTime>(e, HealOverTime::Kind::ShieldPer, 0.1f, s.value);
     }},
    {EffectKind::IncreasedCritRating,
     "Critical",
     {},
     [](Effect& e, Strength s) { Change(e, StatName::CriticalRate, s.value, Multiplier); }},
    {EffectKind::IncreasedDeflectionRating,
     "Evasion",
     {},
     [](Effect& e, Strength s) { Change(e, StatName::BlockRate, s.value, Multiplier); }},
    {EffectKind::SpeedAura,
     "SpeedAuraBuff",
     {},
     [](Effect& e, Strength) {
       Change(e, StatName::AttackSpeed, 70, Percent);
       Change(e, StatName::MovementSpeed, 70, Percent);
     }},
    {EffectKind::DamageImmunity,
     "DamageImmunity",
     {},
     [](Effect& e, Strength) { Add<DamageTakenChange>(e, 0.0f); }},
    {EffectKind::DamageReflectionAura,
     "DamageReflection",
     {},
     [](Effect& e, Strength s) { Change(e, StatName::DamageReflection, s.value, Flat); }},

    // The next three kinds deal damage every 1, 0.5 and 2 seconds. Their intervals are set a little
    // shorter. Otherwise rounding could delay each tick by a frame, and the last tick would come
    // after the end of the effect.
    {EffectKind::Bleeding, "Bleeding", negative,
     [](Effect& e, Strength s) { Add<Dot>(e, 0.99f, s.value, DamageType::Physic); }},
    {EffectKind::Burning, "Burning", negative,
     [](Effect& e, Strength s) { Add<Dot>(e, 0.49f, s.value, DamageType::Fire); }},
    {EffectKind::Poisoning, "Poisoning", negative,
     [](Effect& e, Strength s) {
       Add<Dot>(e, 1.99f, s.value, DamageType::Poison);
       // The only change in the table that is marked as not stackable.
       Change(e, StatName::HealthRegen, -50, Multiplier, false);
     }},
    {EffectKind::Weakness, "Weakness", negative,
     [](Effect& e, Strength s) { Change(e, StatName::Damage, -s.value, Multiplier); }, stronger},
    {EffectKind::ColdWeakness, "ColdWeakness", negative,
     [](Effect& e, Strength s) { Change(e, StatName::ColdDamageTaken, s.value, Multiplier); }},
    {EffectKind::LightningWeakness, "LightningWeakness", negative,
     [](Effect& e, Strength s) { Change(e, StatName::LightningDamageTaken, s.value, Multiplier); }},
    {EffectKind::PhysicalWeakness, "PhysicalWeakness", negative,
     [](Effect& e, Strength s) { Change(e, StatName::PhysicalDamageTaken, s.value, Multiplier); }},
    {EffectKind::DefenseReducement, "DefDecreasement", negative,
     [](Effect& e, Strength s) { Change(e, StatName::Defense, -s.value, Multiplier); }},
    {EffectKind::Electrification,
     "Electrification",
     {EffectTag::Negative, EffectTag::Single},
     [](Effect& e, Strength) { Change(e, StatName::DamageTaken, 25, Multiplier); }},
    {EffectKind::Fear, "Fear", negative,
     [](Effect& e, Strength s) {
       // One strength serves both changes: with 20, the character's own damage gets -20 and the
       // damage that it takes gets +20. The modifier types differ, so the two aren't mirror
       // images.
       Change(e, StatName::Damage, -s.value, Multiplier);
       Change(e, StatName::DamageTaken, s.value, Percent);
     },
     stronger},
    {EffectKind::KillSummoned, "Spawned", {}, [](Effect& e, Strength) { Add<KillAtEnd>(e); }},

    {EffectKind::Stun, "Stun", singleControl, [](Effect& e, Strength) { Add<Paralysis>(e); },
     longer},
    {EffectKind::Freezing, "Freezing", singleControl,
     [](Effect& e, Strength) {
       Add<Paralysis>(e);
       Change(e, StatName::ColdDamageTaken, 35, Multiplier);
     },
     longer, true},
    // This kind has no tag for negative or control effects, because it protects the character:
    // immunity to control must not prevent it, and cleansing must not end it.
    {EffectKind::EthernalFreezing, "Freezing", single,
     [](Effect& e, Strength s) {
       Add<Paralysis>(e);
       // A factor of 0 lets no damage through while the character is paralysed and heals.
       // EthernalIcePreservation depends on this, since it leaves its owner with a single health
       // point.
       Add<DamageTakenChange>(e, 0.0f);
       Add<HealOverTime>(e, HealOverTime::Kind::HealthPer, s.frequency, s.value);
     },
     longer, true},
    {EffectKind::Frost, "Frost", singleControl,
     [](Effect& e, Strength) {
       Change(e, StatName::MovementSpeed, -50, Multiplier);
       Change(e, StatName::AttackSpeed, -35, Multiplier);
     },
     longer},
    {EffectKind::Numbness, "Numbness", singleControl,
     [](Effect& e, Strength) {
       // The values are the same as for Frost. The kinds differ in what happens when a second
       // effect arrives: Frost keeps the longer one, Numbness the newer one.
       Change(e, StatName::MovementSpeed, -50, Multiplier);
       Change(e, StatName::AttackSpeed, -35, Multiplier);
     }},
    {EffectKind::Slowness, "Slowness", control,
     [](Effect& e, Strength s) { Change(e, StatName::MovementSpeed, -s.value, Multiplier); },
     stronger},
    {EffectKind::Deceleration, "Deceleration", control,
     [](Effect& e, Strength s) { Change(e, StatName::AttackSpeed, -s.value, Multiplier); }},
    {EffectKind::KnockBack, "KnockBack", singleControl, [](Effect&, Strength) {}},
    // For the hero, the visual of this kind also darkens the screen.
    {EffectKind::Blindness,
     "Blindness",
     {EffectTag::Negative, EffectTag::Single},
     [](Effect& e, Strength s) {
       Change(e, StatName::CriticalRate, -s.value, Multiplier);
       Change(e, StatName::BlockRate, -s.value, Multiplier);
     },
     stronger},
};

// Without a registry the result is null, so effects can still be made, just without an icon.
engine::Ref<engine::Sprite> IconCalled(const char* name) {
  const auto& registry = EffectFiles::Instance();
  return registry ? registry->Icon(name) : nullptr;
}

// Searches the table from the top. A kind without a row is a programming error, so this throws
// instead of returning an effect that does nothing.
const Row& RowOf(EffectKind kind) {
  const auto row = std::ranges::find(rows, kind, &Row::kind);
  if (row != std::end(rows)) return *row;
  throw std::logic_error("the effect \"" + std::string(engine::NameOf(kind)) +
                         "\" has no row in StatusEffect.cpp");
}

}  // namespace

StatusEffect::StatusEffect(EffectKind effectKind, float duration, float effectStrength,
                           float frequency)
    : kind(effectKind), strength(effectStrength) {
  // Looked up first, so that an unknown kind throws before anything is set.
  const Row& row = RowOf(kind);
  SetDuration(duration);
  for (EffectTag tag : row.tags) AddTag(tag);
  row.addBehaviours(*this, {strength, frequency});
  SetIcon(IconCalled(row.icon));
  if (const auto& registry = EffectFiles::Instance()) {
    // The visual is found by the name of the enumerator, not by the icon's name: Shift shows the
    // icon "ControlImmunity" but looks for the visual "Shift". Renaming an enumerator therefore
    // changes which visual is found.
    SetVisualEffectTemplate(registry->Visual(std::string(engine::NameOf(kind))));
  }
}

// Duration and strength don't matter here. Effects of other classes, such as StatChangeEffect,
// never match.
bool StatusEffect::SameKind(const Effect& other) const {
  auto* status = dynamic_cast<const StatusEffect*>(&other);
  return status && status->kind == kind;
}

SingleResolution StatusEffect::SingleResolution() const { return RowOf(kind).resolution; }
bool StatusEffect::RemoveOnDeath() const { return RowOf(kind).removeOnDeath; }

// Finds out by trial instead of keeping a list: it fills one effect with strength 0 and one with
// strength 1, then compares them. For Weakness the damage changes by 0 and by -1, so the answer is
// true. For Stun both contain the same Paralysis, so it is false. This works only if SameAs of
// each behaviour compares the values that come from the strength. KnockBack gives false, because
// its row adds no behaviours.
bool NeedsStrength(EffectKind kind) {
  auto made = [kind](float strength) {
    auto effect = std::make_unique<Effect>();
    // Effects are compared by their behaviours only if they are stackable.
    effect->SetStackable(1);
    // The frequency is the same for both, so that only the strength can make a difference.
    RowOf(kind).addBehaviours(*effect, {strength, 1});
    return effect;
  };
  return !made(0)->SameAs(*made(1));
}

std::shared_ptr<StatusEffect> MakeEffect(EffectKind kind, float duration, float strength,
                                         float frequency) {
  // Turns the duration into an upward speed: 2 seconds give 2 * 275 = 550. The strength becomes
  // the speed to the side. Without a centre, Push uses the caster's position.
  if (kind == EffectKind::KnockBack) {
    return MakeKnockBack({strength, duration * pushPerSecond}, nullptr, false, duration);
  }
  return std::make_shared<StatusEffect>(kind, duration, strength, frequency);
}

std::shared_ptr<StatusEffect> MakeKnockBack(engine::Vector2 speed,
                                            engine::Ref<engine::SceneObject> center,
                                            bool ignorePartialResist, float duration) {
  // The reverse of the calculation in MakeEffect: an upward speed of 550 lasts 2 seconds. The
  // exact comparison works because durationOfPush is passed on unchanged and never calculated.
  if (duration == durationOfPush) duration = speed.y / pushPerSecond;
  auto effect = std::make_shared<StatusEffect>(EffectKind::KnockBack, duration, 0.0f);
  // The choice is stored twice: as a tag on the effect, and in Push, which reads its own copy when
  // it calculates the speed.
  if (ignorePartialResist) effect->AddTag(EffectTag::IgnorePartialResist);
  Add<Push>(*effect, speed, center, ignorePartialResist);
  return effect;
}

std::function<bool(const Effect&)> OfKind(EffectKind kind) {
  // The kind is captured by value, so the function can be kept after OfKind has returned.
  return [kind](const Effect& effect) {
    auto* status = dynamic_cast<const StatusEffect*>(&effect);
    return status && status->Kind() == kind;
  };
}

void EndInvisibility(Character& character) {
  character.Effectable().RemoveEffects(OfKind(EffectKind::Invisibility));
}

StatChangeEffect::StatChangeEffect(float duration, const std::vector<StatModifier>& modifiers,
                                   engine::Ref<engine::Sprite> icon) {
  SetDuration(duration);
  SetIcon(icon);
  // All modifiers go into one behaviour. PotionStatIncreased makes one behaviour for each modifier
  // instead.
  Add<StatChange>(*this, modifiers, true);
}

DefenseIncreasement::DefenseIncreasement(float duration, float value, ModifierType type) {
  SetDuration(duration);
  // This effect has no kind and thus no row, so the icon is named here.
  SetIcon(IconCalled("DefIncreasement"));
  Change(*this, StatName::Defense, value, type);
}

PotionStatIncreased::PotionStatIncreased(float duration, const std::vector<StatModifier>& modifiers,
                                         engine::Ref<engine::Sprite> icon,
                                         engine::Ref<engine::Sprite> background) {
  SetDuration(duration).SetIcon(icon).SetBackground(background);
  for (const StatModifier& modifier : modifiers)
    Add<StatChange>(*this, std::vector{modifier}, true);
}

void StatChangeAsset::Describe(engine::Description<StatChangeAsset>& d) {
  // The strings are the names under which content sets the fields, so renaming one also means
  // changing the content that uses it.
  d.Field("icon", &StatChangeAsset::icon)
      .Field("duration", &StatChangeAsset::duration)
      .Field("stacks", &StatChangeAsset::stacks)
      .Field("statModifiers", &StatChangeAsset::statModifiers);
}

std::shared_ptr<Effect> StatChangeAsset::GetEffect() const {
  // Each call makes a new effect, so targets don't share one, and the asset itself stays
  // unchanged.
  auto effect = std::make_shared<StatChangeEffect>(duration, statModifiers, icon);
  // With 0 stacks, the default, the effect isn't made stackable at all.
  if (stacks > 0) effect->SetStackable(stacks);
  return effect;
}

}  // namespace game
