// Passive skills that change the hits of their owner, or the hits that their owner takes.
#include "engine/content/Describe.h"
#include "engine/physics/Body.h"
#include "game/characters/Tag.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Walk.h"
#include "game/core/Localization.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Texts.h"

namespace game {
namespace {

ENGINE_ENUM(ThresholdType, int, Lower, Higher);

float HealthPer(const Character& character) { return GetCurrentPer(character.Stats().health); }

// Returns a percentage for a description. If it is `shining`, it is white, to stand out from the
// grey text.
std::string PercentText(float percent, bool shining) {
  return Format(shining ? "<color=white>{0}%</color>" : "{0}%", percent);
}
std::string NameText(const std::string& key, bool shining) {
  return shining ? "<color=white>" + Localize(key) + "</color>" : Localize(key);
}

// Base of passive skills that multiply the damage of their owner's hits. The factor may depend on
// the target.
class IncreasedDamage : public PassiveSkill {
 protected:
  virtual float Factor(const Character& target, const HitData& hit) const = 0;

  void OnInitialize() override { Listen(Owner().AttackSomeoneEvent, &IncreasedDamage::Logic); }

 private:
  void Logic(Character& target, HitData& hit) { hit.damage *= Factor(target, hit); }
};

class IncreasedDamageHealthThreshold
    : public PassiveKind<IncreasedDamageHealthThreshold, IncreasedDamage> {
 public:
  static void Describe(engine::Description<IncreasedDamageHealthThreshold>& d) {
    d.Field("thresholdType", &IncreasedDamageHealthThreshold::thresholdType)
        .Field("HealthPerThreshold", &IncreasedDamageHealthThreshold::HealthPerThreshold)
        .Field("DamageMultiplier", &IncreasedDamageHealthThreshold::DamageMultiplier);
  }

 protected:
  float Factor(const Character& target, const HitData&) const override {
    float per = HealthPer(target);
    bool met =
        thresholdType == ThresholdType::Lower ? per < HealthPerThreshold : per > HealthPerThreshold;
    return met ? DamageMultiplier : 1;
  }

 private:
  ThresholdType thresholdType = ThresholdType::Lower;
  float HealthPerThreshold = 25;
  float DamageMultiplier = 1.5f;
};
ENGINE_CLASS(IncreasedDamageHealthThreshold);

// Increases the damage to enemies that are stunned, frozen or thrown back.
class IncreasedDamageOnControlledEnemy
    : public PassiveKind<IncreasedDamageOnControlledEnemy, IncreasedDamage> {
 public:
  std::string GetDescription() const override {
    return Replace(Localize("oppression_rune_passiveDescription"), "{value}",
                   Format("{0}", percent));
  }

  static void Describe(engine::Description<IncreasedDamageOnControlledEnemy>& d) {
    d.Field("percent", &IncreasedDamageOnControlledEnemy::percent);
  }

 protected:
  float Factor(const Character& target, const HitData&) const override {
    for (EffectKind kind : {EffectKind::Stun, EffectKind::Freezing, EffectKind::KnockBack}) {
      if (target.Effectable().HasEffect(OfKind(kind))) return 1 + percent / 100;
    }
    return 1;
  }

 private:
  float percent = 0;
};
ENGINE_CLASS(IncreasedDamageOnControlledEnemy);

class IncreasedDamageType : public PassiveKind<IncreasedDamageType, IncreasedDamage> {
 public:
  static void Describe(engine::Description<IncreasedDamageType>& d) {
    d.Field("percent", &IncreasedDamageType::percent)
        .Field("damageType", &IncreasedDamageType::damageType);
  }

 protected:
  float Factor(const Character&, const HitData& hit) const override {
    return hit.damageType == damageType ? 1 + percent / 100 : 1;
  }

 private:
  float percent = 0;
  DamageType damageType = DamageType::Physic;
};
ENGINE_CLASS(IncreasedDamageType);

class IncreasedDamageVersusEnemies
    : public PassiveKind<IncreasedDamageVersusEnemies, IncreasedDamage> {
 public:
  std::string GetDescription() const override {
    return Format(Localize("IncreasedDamageVersusEnemiesOfType"), Localize(enemyTag->Name()),
                  increasementPer);
  }

  static void Describe(engine::Description<IncreasedDamageVersusEnemies>& d) {
    d.Needed("enemyTag", &IncreasedDamageVersusEnemies::enemyTag)
        .Field("increasementPer", &IncreasedDamageVersusEnemies::increasementPer);
  }

 protected:
  float Factor(const Character& target, const HitData&) const override {
    return target.HasTag(*enemyTag) ? 1 + increasementPer / 100 : 1;
  }

 private:
  engine::Ref<Tag> enemyTag;
  float increasementPer = 0;
};
ENGINE_CLASS(IncreasedDamageVersusEnemies);

// Increases the damage to enemies that have all their health.
class SurpriseAttack : public PassiveKind<SurpriseAttack, IncreasedDamage> {
 public:
  std::string GetDescription() const override {
    return Replace(Localize("SurpriseAttackDescription"), "{value}",
                   Format("{0:F0}", (DamageIncreased - 1) * 100));
  }

  static void Describe(engine::Description<SurpriseAttack>& d) {
    d.Field("DamageIncreased", &SurpriseAttack::DamageIncreased);
  }

 protected:
  float Factor(const Character& target, const HitData&) const override {
    return HealthPer(target) > 99.9f ? DamageIncreased : 1;
  }

 private:
  float DamageIncreased = 1;  // a factor on the damage
};
ENGINE_CLASS(SurpriseAttack);

// Base of passive skills that multiply the damage that their owner takes.
class ChangedDamageTaken : public PassiveSkill {
 protected:
  virtual float Factor(const HitData& hit) const = 0;

  void OnInitialize() override {
    Listen(Owner().Stats().health.AdditionalHitDataDecrease, &ChangedDamageTaken::Logic);
  }

 private:
  void Logic(HitData& hit) { hit.damage *= Factor(hit); }
};

class DecreasedDamage : public PassiveKind<DecreasedDamage, ChangedDamageTaken> {
 public:
  std::string GetDescription() const override {
    return Replace(Localize("DecreasedDamageTaken"), "{value}", PercentText(Percent, true));
  }

  static void Describe(engine::Description<DecreasedDamage>& d) {
    d.Field("Percent", &DecreasedDamage::Percent);
  }

 protected:
  float Factor(const HitData&) const override { return 1 - Percent / 100; }

 private:
  float Percent = 0;
};
ENGINE_CLASS(DecreasedDamage);

class DecreasedDamageOfType : public PassiveKind<DecreasedDamageOfType, ChangedDamageTaken> {
 public:
  std::string GetDescription() const override { return Text(true); }
  std::string GetDescriptionNoColor() const override { return Text(false); }

  static void Describe(engine::Description<DecreasedDamageOfType>& d) {
    d.Field("damageType", &DecreasedDamageOfType::damageType)
        .Field("increasementPer", &DecreasedDamageOfType::increasementPer);
  }

 protected:
  float Factor(const HitData& hit) const override {
    return hit.damageType == damageType ? 1 - increasementPer / 100 : 1;
  }

 private:
  std::string Text(bool shining) const {
    std::string type = NameText(std::string(engine::NameOf(damageType)), shining);
    std::string text = Replace(Localize("DecreasedDamageOfType"), "{damageType}", type);
    return Replace(text, "{value}", PercentText(increasementPer, shining));
  }

  DamageType damageType = DamageType::Physic;
  float increasementPer = 0;
};
ENGINE_CLASS(DecreasedDamageOfType);

class DecreasedDamageVersusEnemies
    : public PassiveKind<DecreasedDamageVersusEnemies, ChangedDamageTaken> {
 public:
  std::string GetDescription() const override { return Text(true); }
  std::string GetDescriptionNoColor() const override { return Text(false); }

  static void Describe(engine::Description<DecreasedDamageVersusEnemies>& d) {
    d.Needed("enemyTag", &DecreasedDamageVersusEnemies::enemyTag)
        .Field("increasementPer", &DecreasedDamageVersusEnemies::increasementPer);
  }

 protected:
  float Factor(const HitData& hit) const override {
    return hit.attacker && hit.attacker->HasTag(*enemyTag) ? 1 - increasementPer / 100 : 1;
  }

 private:
  std::string Text(bool shining) const {
    return Format(Localize("DecreasedDamageVersusEnemiesOfType"),
                  NameText(enemyTag->Name(), shining), PercentText(increasementPer, shining));
  }

  engine::Ref<Tag> enemyTag;
  float increasementPer = 0;
};
ENGINE_CLASS(DecreasedDamageVersusEnemies);

float SquaredSpeed(const Character& character) {
  if (!character.Walk()) return 0;
  engine::Vector2 speed = character.Walk()->Velocity();
  return speed.x * speed.x + speed.y * speed.y;
}

// Reduces the damage that the owner takes while it stands still. Like the three passive skills
// below, this one has no fields, because its numbers are the same wherever it is used.
class Stability : public PassiveKind<Stability, ChangedDamageTaken> {
 public:
  static void Describe(engine::Description<Stability>&) {}

 protected:
  float Factor(const HitData&) const override { return SquaredSpeed(Owner()) < 1 ? 0.75f : 1; }
};
ENGINE_CLASS(Stability);

// Reduces the damage that the owner takes while it moves.
class WindProtection : public PassiveKind<WindProtection, ChangedDamageTaken> {
 public:
  static void Describe(engine::Description<WindProtection>&) {}

 protected:
  float Factor(const HitData&) const override { return SquaredSpeed(Owner()) > 1 ? 0.75f : 1; }
};
ENGINE_CLASS(WindProtection);

// Reduces the damage that the owner takes while it has little health.
class Steadiness : public PassiveKind<Steadiness, ChangedDamageTaken> {
 public:
  static void Describe(engine::Description<Steadiness>&) {}

 protected:
  float Factor(const HitData&) const override { return HealthPer(Owner()) < 25 ? 0.65f : 1; }
};
ENGINE_CLASS(Steadiness);

// Reduces the damage that the owner takes. The less health the owner has left, the greater the
// reduction.
class ThirstForLife : public PassiveKind<ThirstForLife, ChangedDamageTaken> {
 public:
  static void Describe(engine::Description<ThirstForLife>&) {}

 protected:
  float Factor(const HitData&) const override {
    return 1 - 0.4f * (1 - GetCurrentCoef(Owner().Stats().health));
  }
};
ENGINE_CLASS(ThirstForLife);

// Saves the owner from a deadly hit: leaves it with one health point, and heals it in a block of
// ice, where nothing can hurt it.
class EthernalIcePreservation : public PassiveKind<EthernalIcePreservation> {
 public:
  std::string GetDescription() const override {
    auto number = [](const char* pattern, float value) {
      return "<color=#E9E9FFFF>" + Format(pattern, value) + "</color>";
    };
    std::string text = Localize("glacial_preservation_effect");
    text = Replace(text, "{healPer}", number("{0}%", healPer));
    text = Replace(text, "{healFrequency}", number("{0:0.#}", frequency));
    text = Replace(text, "{duration}", number("{0}", effectDuration));
    return Replace(text, "{cooldown}", number("{0}", effectCooldown));
  }

  static void Describe(engine::Description<EthernalIcePreservation>& d) {
    d.Field("effectDuration", &EthernalIcePreservation::effectDuration)
        .Field("frequency", &EthernalIcePreservation::frequency)
        .Field("healPer", &EthernalIcePreservation::healPer)
        .Field("effectCooldown", &EthernalIcePreservation::effectCooldown);
  }

 protected:
  void OnInitialize() override {
    Listen(Owner().Stats().health.GettingKillingBlow, &EthernalIcePreservation::Save);
  }

 private:
  void Save(Character*, float& amount) {
    if (!cooldown.IsOver(*this)) return;
    cooldown.Start(*this, effectCooldown);
    amount = 1 - Owner().Stats().health.CurrentValue();
    Owner().Effectable().TryApplyEffect(
        MakeEffect(EffectKind::EthernalFreezing, effectDuration, healPer, frequency));
  }

  float effectDuration = 5;
  float frequency = 1;  // seconds between two heals
  float healPer = 5;
  float effectCooldown = 180;
  PassiveCooldown cooldown;
};
ENGINE_CLASS(EthernalIcePreservation);

// With a certain chance, a hit of the owner heals the owner by a percentage of the hit's damage.
class RandomLifesteal : public PassiveKind<RandomLifesteal> {
 public:
  static void Describe(engine::Description<RandomLifesteal>& d) {
    d.Field("chancePer", &RandomLifesteal::chancePer).Field("healPer", &RandomLifesteal::healPer);
  }

 protected:
  void OnInitialize() override { Listen(Owner().AttackedSomeoneEvent, &RandomLifesteal::OnHit); }

 private:
  void OnHit(const HitResult& hit) {
    if (!Chance(chancePer)) return;
    Owner().Stats().health.Regenerate(hit.damage * healPer / 100, true, false);
  }

  float chancePer = 10;
  float healPer = 5;  // in percent of the damage
};
ENGINE_CLASS(RandomLifesteal);

}  // namespace
}  // namespace game
