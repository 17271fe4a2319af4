/*
 * Builds a monster's stats when it starts and settles what follows its death. Start works in
 * layers: a fixed base, a part that grows with the level, at most one special variant, and then
 * the influence of the location. Rewards go through the same layers, and since each layer
 * multiplies exp and the drop factors in place, running one twice would compound them. On death,
 * OnDeath either schedules a comeback or lets the body fade, and then passes the experience to a
 * killer on the hero's side.
 */
#include "game/characters/actors/MobCharacter.h"

#include <algorithm>
#include <array>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Delays.h"
#include "game/presentation/visuals/Visuals.h"

namespace game {

ENGINE_CLASS(MobCharacter);

namespace {

// The lowest levels at which RollRandomBuff considers each variant. At level 35 a monster can get
// an aura but nothing else, and from level 50 on all three are possible.
constexpr int auraFrom = 30;
constexpr int invisibleFrom = 40;
constexpr int defectiveFrom = 50;
constexpr float auraReward = 2;
constexpr float invisibleReward = 3;

// A "defective" monster is a stronger variant of its kind. It gives more rewards, and is shown in
// the color of its rarity. BecomeDefective tries the variants in the order of `defects`. Each has
// its own chance, in percent.
struct Defect {
  float chance;
  Rarity rarity;
  float reward;
  float damage;  // damage and health are bonuses in percent
  float health;
};
// A later chance applies to what the earlier rolls have left. Royal gets 1.5 % of the remaining
// 99.6 %, about 1.49 %, and Epic gets 6.25 % of the remaining 98.1 %, about 6.13 %. Rare ends up
// near 23 %, and Uncommon takes the last 69 %. Keep an entry with the chance 100 at the end,
// because BecomeDefective uses the entry it finds without checking that there is one.
constexpr std::array<Defect, 5> defects{{{0.4f, Rarity::Legendary, 60, 250, 500},
                                         {1.5f, Rarity::Royal, 5, 200, 400},
                                         {6.25f, Rarity::Epic, 4, 150, 300},
                                         {25, Rarity::Rare, 3, 100, 200},
                                         {100, Rarity::Uncommon, 2, 50, 100}}};

}  // namespace

void StatsTemplate::Describe(engine::Description<StatsTemplate>& d) {
  d.Field("health", &StatsTemplate::health)
      .Field("healthRegen", &StatsTemplate::healthRegen)
      .Field("damage", &StatsTemplate::damage)
      .Field("defense", &StatsTemplate::defense)
      .Field("blockRate", &StatsTemplate::blockRate)
      .Field("penetration", &StatsTemplate::penetration)
      .Field("criticalRate", &StatsTemplate::criticalRate)
      .Field("movementSpeed", &StatsTemplate::movementSpeed);
}

void MobCharacter::Describe(engine::Description<MobCharacter>& d) {
  // The strings are the names by which content refers to these members. Some differ from the C++
  // name in their capitals, such as CanResurrect, so take care to keep them when renaming a
  // member.
  d.Base<Creature>()
      .Field("exp", &MobCharacter::exp)
      .Field("randomBuff", &MobCharacter::randomBuff)
      .Field("CanResurrect", &MobCharacter::canResurrect)
      .Field("currencyDropPower", &MobCharacter::currencyDropPower)
      .Field("itemDropQuantity", &MobCharacter::itemDropQuantity)
      .Field("itemDropQuality", &MobCharacter::itemDropQuality)
      .Field("statsTemplate", &MobCharacter::statsTemplate)
      .Field("healthWhenMetAgain", &MobCharacter::healthWhenMetAgain)
      .Field("AdditionalStats", &MobCharacter::additionalStats)
      .Field("passiveSkillBases", &MobCharacter::passiveSkillBases)
      .Field("defectiveChance", &MobCharacter::defectiveChance)
      .Field("invisibleChance", &MobCharacter::invisibleChance)
      .Field("auraChance", &MobCharacter::auraChance)
      .Method("BlockDrop", &MobCharacter::BlockDrop);
}

void MobCharacter::SetFeatures(const std::vector<LocationFeature>& placeFeatures) {
  features = placeFeatures;
}

void MobCharacter::SetTargetIfAggressive(Character& target) {
  TargetSeeker().SetTargetIfNone(target);
}

void MobCharacter::Awake() {
  Creature::Awake();
  AttackManager().Initialize(*this);
}

void MobCharacter::GoHome() {
  if (!Dead()) Object().SetPosition(home);
}

// The order of the steps matters. ApplyFeatures comes after the level stats and the variant,
// because it adds fractions of the values reached so far.
void MobCharacter::Start() {
  home = Object().Position();
  AddBaseStats();
  AddLevelStats(100);
  PassiveSkillsHolder().AddRange(GetInstances(passiveSkillBases));
  // Apply the location's influence on the chances before RollRandomBuff uses them.
  for (const LocationFeature& feature : features) {
    if (feature.type == LocationFeatureType::DefectiveEnemySpawnChance) {
      defectiveChance *= feature.Coef();
    } else if (feature.type == LocationFeatureType::InvisibleEnemySpawnChance) {
      invisibleChance *= feature.Coef();
    }
  }
  // The chances count for wild monsters alone. A monster of another side, or one whose content
  // says Disallow, stays ordinary.
  if (Side() == game::Side::Wild && randomBuff == EnemyRandomBuff::Allow) RollRandomBuff();
  ApplyFeatures();
  ShowSpeeds();
  Health& health = Stats().health;
  health.DeathEvent.Add(this, &MobCharacter::OnDeath);
  health.RessurectEvent.Add(this, &MobCharacter::OnResurrected);
  health.BeforeAbsoluteKillEvent.Add(this, &MobCharacter::ForbidResurrection);
}

void MobCharacter::AddBaseStats() {
  Stats().AddModifier(StatName::AttackSpeed, 100, ModifierType::Flat);
  Stats().AddModifier(StatName::Mana, 100, ModifierType::Flat);
  Stats().AddModifier(StatName::ManaRegen, 10, ModifierType::Flat);
  // Vary the speed, so that the monsters of a pack don't walk in step.
  float speed = statsTemplate.movementSpeed * engine::SharedRandom().Range(0.9f, 1.1f);
  Stats().AddModifier(StatName::MovementSpeed, speed, ModifierType::Flat);
  Stats().AddModifiers(additionalStats);
  // From here on exp is the monster's total reward, no longer a value per level. With 5 per level,
  // a monster of level 40 gives 200, and an aura later doubles that to 400.
  exp *= static_cast<float>(Lvl());
}

// Adds the given percentage of the stats that the template grants at this level. Start calls it
// with 100, and each EnemyStats feature calls it again with its own percentage. These calls add up
// and don't multiply each other: two features of 50 % give 200 % of the level stats. Health, its
// regeneration and damage also follow a formula of their own, while the other stats grow with
// LevelStat alone.
void MobCharacter::AddLevelStats(float percent) {
  if (percent == 0) return;
  const CharacterFiles& formulas = *CharacterFiles::Instance();
  float share = percent / 100 * LevelStat(Lvl());
  auto add = [&](StatName name, float value) {
    Stats().AddModifier(name, share * value, ModifierType::Flat);
  };
  const float health = formulas.EnemyHealthFormula->Evaluate(Lvl());
  add(StatName::Damage, formulas.EnemyDamageFormula->Evaluate(Lvl()) * statsTemplate.damage);
  add(StatName::Health, health * statsTemplate.health);
  add(StatName::HealthRegen, health * statsTemplate.healthRegen);
  add(StatName::Defense, statsTemplate.defense);
  add(StatName::BlockRate, statsTemplate.blockRate);
  add(StatName::ArmorPenetration, statsTemplate.penetration);
  add(StatName::CriticalRate, statsTemplate.criticalRate);
}

void MobCharacter::RollRandomBuff() {
  // The lower limit of 1 means that the level can raise the chances but can't reduce them. With an
  // increase of 1.5, an aura chance of 3 % becomes 4.5 %.
  const float increase = std::max(StatsLvlIncrease(static_cast<float>(Lvl())), 1.0f);
  defectiveChance *= increase;
  auraChance *= increase;
  // A monster gets one variant at most, since a successful roll ends the chain. The level is
  // tested first, so below the limit there is no roll.
  if (Lvl() >= auraFrom && Chance(auraChance)) {
    ReceiveAura();
  } else if (Lvl() >= invisibleFrom && Chance(invisibleChance)) {
    BecomeInvisible();
  } else if (Lvl() >= defectiveFrom && Chance(defectiveChance)) {
    BecomeDefective();
  }
}

// Leaves itemDropQuality alone: special monsters drop more, but not better items. The quality
// changes through the location's DropQuality features.
void MobCharacter::MultiplyRewards(float factor) {
  exp *= factor;
  currencyDropPower *= factor;
  itemDropQuantity *= factor;
}

void MobCharacter::ReceiveAura() {
  const auto aura = CharacterFiles::Instance()->RandomEnemyAura();
  // Without an aura the rewards stay as they were, and no other variant is tried in its place.
  if (!aura) return;
  PassiveSkillsHolder().Add(aura->GetInstance());
  MultiplyRewards(auraReward);
}

void MobCharacter::BecomeInvisible() {
  constexpr float almostGone = 0.2f;
  // A monster without visuals still gets the stats and the rewards of the variant.
  if (Visuals()) {
    Visuals()->OverrideBaseColor(Visuals()->SpriteRenderer()->color.WithAlpha(almostGone), true);
  }
  Stats().AddModifier(StatName::CriticalRate, 100, ModifierType::Multiplier);
  Stats().AddModifier(StatName::CriticalSeverity, 100, ModifierType::Multiplier);
  Stats().AddModifier(StatName::MovementSpeed, 50, ModifierType::Multiplier);
  Stats().AddModifier(StatName::AttackSpeed, 50, ModifierType::Multiplier);
  MultiplyRewards(invisibleReward);
}

void MobCharacter::BecomeDefective() {
  // The predicate rolls the dice anew for each entry, and the search stops at the first success.
  // This is why the rarest variant has to come first.
  const Defect& defect =
      *std::ranges::find_if(defects, [](const Defect& each) { return Chance(each.chance); });
  Stats().AddModifier(StatName::Damage, defect.damage, ModifierType::Multiplier);
  Stats().AddModifier(StatName::Health, defect.health, ModifierType::Multiplier);
  MultiplyRewards(defect.reward);
  if (Visuals()) Visuals()->OverrideBaseColor(GetColor(defect.rarity), false);
}

void MobCharacter::ApplyFeatures() {
  // Adds a fraction of the stat's current value. Since this value includes the features that were
  // applied before, several features of one type multiply each other: +50 % twice gives +125 %.
  auto raise = [this](StatName name, float coef) {
    Stats().AddModifier(name, Stats().GetStatValue(name) * coef, ModifierType::Flat);
  };
  for (const LocationFeature& feature : features) {
    switch (feature.type) {
      case LocationFeatureType::EnemyStats:
        AddLevelStats(feature.AddPer());
        break;
      case LocationFeatureType::CurrencyDrop:
        currencyDropPower *= feature.Coef();
        break;
      case LocationFeatureType::DropQuality:
        itemDropQuality *= feature.Coef();
        break;
      case LocationFeatureType::ExpGain:
        exp *= feature.Coef();
        break;
      case LocationFeatureType::Health:
        raise(StatName::Health, feature.AddCoef());
        break;
      case LocationFeatureType::Damage:
        raise(StatName::MinDamage, feature.AddCoef());
        raise(StatName::MaxDamage, feature.AddCoef());
        break;
      // The features that change the spawn chances end up here. Start has already used them before
      // the roll.
      default:
        break;
    }
  }
}

void MobCharacter::OnDeath(Character* killer) {
  Drop();
  constexpr float resurrectChance = 50;
  constexpr float resurrectIn = 5;
  // The roll happens only if a comeback is still allowed. BeforeAbsoluteKillEvent clears
  // canResurrect through ForbidResurrection, so a monster killed that way fades.
  if (canResurrect && Chance(resurrectChance)) {
    WaitFor(*this, resurrectIn, [this] { Resurrect(); });
  } else {
    FadeLater();
  }
  if (killer && Side() == game::Side::Wild && killer->Side() == game::Side::Ruvira) {
    Reward(*killer);
  }
}

void MobCharacter::Resurrect() {
  // One comeback is all a monster gets: at its next death OnDeath finds the flag cleared and lets
  // the body fade.
  canResurrect = false;
  Stats().health.Resurrect();
}

void MobCharacter::OnResurrected() {
  constexpr float dazedFor = 1;
  Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, dazedFor));
}

void MobCharacter::Reward(Character& killer) {
  if (dropBlocked) return;
  // A companion is a receiver, too, and hands the experience on to its master. A killer that can't
  // receive experience gets none, but RewardEvent is still raised.
  if (auto* receiver = dynamic_cast<IExpReceiver*>(&killer)) receiver->GiveExp(*this);
  RewardEvent();
}

// Searches the whole scene on each call. Dead or inactive monsters don't count, and neither does
// one at a distance of exactly 300.
bool IsHunted(const Character& character) {
  constexpr float near = 300;
  return std::ranges::any_of(character.Object().Scene().FindAll<MobCharacter>(), [&](auto* each) {
    return !each->Dead() && each->Object().IsActive() &&
           each->TargetSeeker().TargetEnemy() == &character &&
           Distance(each->Object().Position(), character.Object().Position()) < near;
  });
}

}  // namespace game
