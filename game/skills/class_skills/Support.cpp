// Skills that strengthen or heal their caster or its friends.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/EffectFiles.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/EffectAsset.h"
#include "game/effects/status/Effectable.h"
#include "game/effects/visuals/WorldEffect.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/AttackSkill.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "game/skills/objects/HealWave.h"

namespace game {
namespace {

// Greatly reduces the damage that the caster takes for a while. If the caster is invisible, the
// damage is reduced even more, and the invisibility ends.
class ShadowCoverSkill : public ExtendedSkill {
 public:
  std::string GetDescription() const override {
    return GetDurationString("Duration", duration) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<ShadowCoverSkill>& d) {
    d.Base<ExtendedSkill>().Field("duration", &ShadowCoverSkill::duration);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Duration", duration, Share(10)},
            {3, "Duration", duration, Share(12.5f)},
            {4, "Duration", duration, Share(12.5f)},
            {5, "Duration", duration, Share(15)},
            {6, "Duration", duration, Share(100 / 6.0f)}};
  }
  engine::Routine OnLongAction() override {
    OverrideBody().AfterImage();
    const bool wasInvisible = CastInvisible();
    auto effect = MakeEffect(EffectKind::ShadowCover, duration, wasInvisible ? 0.125f : 0.25f);
    effect->SetSortingOrder(1);
    if (wasInvisible) EndInvisibility(Owner());
    return LastAsLongAs(effect);
  }

 private:
  CachedFloat duration = 3;
};
ENGINE_CLASS(ShadowCoverSkill);

// Removes all negative effects from the caster. For a moment the caster is faster, evades more, and
// can't be stunned.
class PrimalInstinct : public ExtendedSkill {
 public:
  std::string GetDescription() const override {
    return GetDurationString("Duration", effectDuration) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<PrimalInstinct>& d) {
    d.Base<ExtendedSkill>().Field("effectDuration", &PrimalInstinct::effectDuration);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Healing", healing, Plus(10, "%")},
            {3, "Mana", mana, Plus(25, "%")},
            {4, "EvasionChance", evasion, Plus(25, "%")},
            {5, "Damage", damage, Plus(10, "%")},
            {6, "Mana", mana, Plus(25, "%")}};
  }
  engine::Routine OnLongAction() override {
    using enum ModifierType;
    std::vector<StatModifier> modifiers{{StatName::EnemyControlDuration, -100, Multiplier},
                                        {StatName::EvasionChance, evasion, Flat},
                                        {StatName::AttackSpeed, 25, Flat},
                                        {StatName::MovementSpeed, 25, Flat}};
    if (damage > 0) modifiers.emplace_back(StatName::Damage, damage, Percent);
    game::Stats& stats = CharacterStats();
    if (healing > 0) stats.health.Regenerate(stats.health.GetHealthPer(healing), true, true);
    if (mana > 0) stats.mana.Regenerate(GetPer(stats.mana, mana), true, true);
    Owner().Effectable().RemoveAllNegativeEffects();
    OverrideBody().AfterImage();
    return LastAsLongAs(std::make_shared<StatChangeEffect>(
        effectDuration, modifiers, EffectFiles::Instance()->Icon("PrimalInstinct")));
  }

 private:
  float effectDuration = 3;
  CachedFloat evasion = 50;
  // Bonuses that come with higher ranks, in percent.
  CachedFloat healing = 0;
  CachedFloat mana = 0;
  CachedFloat damage = 0;
};
ENGINE_CLASS(PrimalInstinct);

// Heals the friend nearby who has the smallest share of its health left. Without a friend nearby,
// heals the caster.
class RandomHealSkill : public ExtendedSkill {
 public:
  RandomHealSkill() { baseManaCost = 40; }
  std::string GetDescription() const override {
    return GetValueString("Healing", Heal()) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<RandomHealSkill>& d) {
    d.Base<ExtendedSkill>()
        .Field("healMultip", &RandomHealSkill::healMultip)
        .Needed("overlapTrigger", &RandomHealSkill::overlapTrigger)
        .Field("healEffectTemplate", &RandomHealSkill::healEffectTemplate);
  }

 protected:
  void OnAction() override {
    Character& patient = FindPatient();
    patient.Stats().health.Regenerate(Heal(), true, false);
    if (healEffectTemplate) PoolerV3::GetObject(healEffectTemplate).SetTarget(patient);
  }

 private:
  float Heal() const { return healMultip * CharacterStats().health.Value(); }

  Character& FindPatient() const {
    Character* worst = nullptr;
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      auto* friendly = each->Object().Get<Character>();
      if (!friendly || friendly->Side() != Owner().Side() || friendly->Dead()) continue;
      const float health = GetCurrentPer(friendly->Stats().health);
      if (!worst || health < GetCurrentPer(worst->Stats().health)) worst = friendly;
    }
    return worst ? *worst : Owner();
  }

  float healMultip = 1;  // share of the caster's maximum health
  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::TemplateOf<WorldEffect> healEffectTemplate;
};
ENGINE_CLASS(RandomHealSkill);

// Heals the caster and all friends nearby.
class HealWaveSkill : public ExtendedSkill {
 public:
  HealWaveSkill() { baseManaCost = 40; }
  std::string GetDescription() const override {
    return GetValueString("Healing", Heal()) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<HealWaveSkill>& d) {
    d.Base<ExtendedSkill>()
        .Field("healMultip", &HealWaveSkill::healMultip)
        .Needed("healWaveTemplate", &HealWaveSkill::healWaveTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Healing", healMultip, Share(10)},
            {3, "Healing", healMultip, Share(15)},
            {4, "Healing", healMultip, Share(20)}};
  }
  void OnAction() override {
    // The wave may still spread when the caster is gone, so check that the skill exists.
    Pooler::GetObject(healWaveTemplate)
        .Spawn(Owner().Object().Position(), [skill = engine::Ref(this)](engine::Collider& other) {
          if (skill) skill->OnCollide(other);
        });
  }

 private:
  float Heal() const { return healMultip * CharacterStats().health.Value(); }

  void OnCollide(const engine::Collider& other) {
    auto* friendly = other.Object().Get<Character>();
    if (!friendly || friendly->Side() != Owner().Side()) return;
    friendly->Stats().health.Regenerate(Heal(), true, true);
    if (Rank() >= 6) {
      constexpr float seconds = 10;
      auto healing = MakeEffect(EffectKind::Healing, seconds, Heal() / seconds);
      healing->SetStackable(1).SetIdentifier(identifier);
      friendly->Effectable().TryApplyEffect(healing, &Owner());
    }
    if (Rank() >= 5) friendly->Effectable().RemoveNegativeEffects(1);
  }

  // `identifier` marks the lasting heal of this skill, and differs for each copy of the skill. If
  // the skill hits the same character again, the heal starts anew, and two heals don't add up.
  static inline int lastIdentifier = 0;
  int identifier = --lastIdentifier;
  CachedFloat healMultip = 0.15f;  // share of the caster's maximum health
  engine::TemplateOf<HealWave> healWaveTemplate;
};
ENGINE_CLASS(HealWaveSkill);

// Applies effectAsset to the caster: an effect that has its own JSON file.
class BuffSkill : public ExtendedSkill {
 public:
  static void Describe(engine::Description<BuffSkill>& d) {
    d.Base<ExtendedSkill>().Needed("effectAsset", &BuffSkill::effectAsset);
  }

 protected:
  void OnAction() override { Owner().Effectable().TryApplyEffect(effectAsset->GetEffect()); }

 private:
  engine::Ref<EffectAsset> effectAsset;
};
ENGINE_CLASS(BuffSkill);

// The caster stays on guard as long as the button is held. Meanwhile attacks from the front do
// little damage, and a part of their damage hits the enemies in front of the caster.
class SwordBlock : public AttackSkill {
 public:
  SwordBlock() {
    damageType = DamageType::Fire;
    animatorTriggerName = "SwordBlockStart";
  }
  std::string GetDescription() const override { return GetDefaultDescription(); }

  void OnStop() override { held = false; }

  static void Describe(engine::Description<SwordBlock>& d) {
    d.Base<AttackSkill>().Needed("overlapTrigger", &SwordBlock::overlapTrigger);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Block", blockPer, Plus(5, "%")},
            {3, "DamageReflection", damagePer, Plus(10, "%")},
            {4, "Block", blockPer, Plus(5, "%")},
            {5, "DamageReflection", damagePer, Plus(15, "%")},
            {6, "Block", blockPer, Plus(5, "%")}};
  }
  void OnInitialized() override {
    Owner().Stats().health.AdditionalDamageDecrease.Add(this, &SwordBlock::TryDecreaseDamage);
  }
  void OnBeforeCast() override {
    held = true;
    OverrideBody().ControlImmunity().Movement().Sticky();
  }
  engine::Routine OnLongAction() override {
    while (held) co_yield engine::NextFrame{};
  }
  void OnAfterCast() override { held = false; }

 private:
  void TryDecreaseDamage(Character* attacker, float& damage) {
    if (!held) return;
    const engine::SceneObject& own = Owner().Object();
    const bool inFront =
        !attacker || (attacker->Object().Position().x - own.Position().x) * own.LocalScale().x > 0;
    if (!inFront) return;
    const float whole = damage;
    damage *= 1 - blockPer / 100;
    if (attacker) StrikeBack(whole * damagePer / 100);
  }

  // strikingBack keeps two characters who guard against each other from striking back forever.
  void StrikeBack(float damage) {
    if (strikingBack) return;
    strikingBack = true;
    HitData answer(damage, damageType, &Owner());
    answer.reflected = true;
    ShowHit(hitEffectTemplate, SpawnPosition());
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      if (IDamageable* enemy = FindEnemy(*each)) enemy->TakeDamage(answer);
    }
    strikingBack = false;
  }

  CachedFloat blockPer = 80;
  CachedFloat damagePer = 25;
  engine::Ref<OverlapTrigger> overlapTrigger;
  bool held = false;
  bool strikingBack = false;
};
ENGINE_CLASS(SwordBlock);

}  // namespace
}  // namespace game
