#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/effects/auras/Aura.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/EffectAsset.h"
#include "game/effects/status/Effectable.h"
#include "game/effects/visuals/WorldEffect.h"
#include "game/foundation/Pools.h"

namespace game {
namespace {

// The delay between triggerEvent, which announces the action of an aura, and the action itself.
constexpr engine::Seconds strikesIn{0.05};
// The interval of HealAura and SpeedAura.
constexpr engine::Seconds helpsEvery{5};

ENGINE_ENUM(TriggerMode, int, Always, CheckEnemies);

// Hits all enemies in the area at the same time, every few seconds.
class ExplosiveAura : public Aura {
 public:
  static void Describe(engine::Description<ExplosiveAura>& d) {
    d.Base<Aura>()
        .Field("damageMultip", &ExplosiveAura::damageMultip)
        .Field("triggerEvery", &ExplosiveAura::triggerEvery)
        .Field("triggerMode", &ExplosiveAura::triggerMode)
        .Field("attackType", &ExplosiveAura::attackType)
        .Field("DamageType", &ExplosiveAura::DamageType);
  }

 protected:
  engine::Routine Run() override {
    while (true) {
      co_yield engine::Seconds{triggerEvery};
      if (triggerMode == TriggerMode::CheckEnemies && Enemies().empty()) continue;
      triggerEvent();
      co_yield strikesIn;
      for (const auto& enemy : Enemies()) {
        if (enemy) Hurt(*enemy, {&Owner(), damageMultip, attackType, DamageType});
      }
    }
  }

 private:
  float damageMultip = 3;
  float triggerEvery = 2;
  TriggerMode triggerMode = TriggerMode::Always;
  AttackType attackType = AttackType::Spell;
  game::DamageType DamageType = game::DamageType::Fire;
};
ENGINE_CLASS(ExplosiveAura);

// Burns all enemies in the area every few seconds, and may give them effects.
class FireAura : public Aura {
 public:
  static void Describe(engine::Description<FireAura>& d) {
    d.Base<Aura>()
        .Field("damageMultip", &FireAura::damageMultip)
        .Field("damageEvery", &FireAura::damageEvery)
        .Field("hitEffectTemplate", &FireAura::hitEffectTemplate)
        .Field("effects", &FireAura::effects)
        .Field("attackType", &FireAura::attackType)
        .Field("DamageType", &FireAura::DamageType);
  }

 protected:
  engine::Routine Run() override {
    while (true) {
      co_yield engine::Seconds{damageEvery};
      triggerEvent();
      for (const auto& enemy : Enemies()) {
        if (enemy) Burn(*enemy);
      }
    }
  }

 private:
  void Burn(engine::Collider& enemy) {
    HitData hit(&Owner(), damageMultip, attackType, DamageType, GetEffects(effects));
    engine::Vector2 place = enemy.Object().Position();
    if (!Hurt(enemy, std::move(hit)) || !hitEffectTemplate) return;
    Pooler::Instance()->GetObject(hitEffectTemplate).SetPosition(place);
  }

  float damageMultip = 0;
  float damageEvery = 1;
  engine::Ref<engine::Template> hitEffectTemplate;
  std::vector<Chanceable<engine::Ref<EffectAsset>>> effects;
  AttackType attackType = AttackType::Spell;
  game::DamageType DamageType = game::DamageType::Fire;
};
ENGINE_CLASS(FireAura);

// Heals everybody in the area who is on the owner's side. Each time, it heals one percentage point
// less than the time before, down to a minimum.
class HealAura : public Aura {
 public:
  static void Describe(engine::Description<HealAura>& d) {
    d.Base<Aura>().Field("healPer", &HealAura::healPer);
  }

 protected:
  engine::Routine Run() override {
    constexpr float leastHealPer = 3;
    while (true) {
      co_yield helpsEvery;
      triggerEvent();
      co_yield strikesIn;
      float heal = Owner().Stats().health.GetHealthPer(healPer);
      for (const auto& each : Friends()) each->Stats().health.Regenerate(heal, true, true);
      healPer = std::max(healPer - 1, leastHealPer);
    }
  }

 private:
  float healPer = 20;  // in percent of the owner's maximum health
};
ENGINE_CLASS(HealAura);

// Speeds up everybody in the area who is on the owner's side.
class SpeedAura : public Aura {
 public:
  static void Describe(engine::Description<SpeedAura>& d) {
    d.Base<Aura>()
        .Field("worldEffect", &SpeedAura::worldEffect)
        .Field("duration", &SpeedAura::duration);
  }

 protected:
  engine::Routine Run() override {
    while (true) {
      co_yield helpsEvery;
      triggerEvent();
      co_yield strikesIn;
      for (const auto& each : Friends()) Hasten(*each);
    }
  }

 private:
  void Hasten(Character& character) {
    auto effect = MakeEffect(EffectKind::SpeedAura, duration);
    effect->SetVisualEffectTemplate(worldEffect);
    character.Effectable().TryApplyEffect(effect, &Owner());
  }

  engine::TemplateOf<WorldEffect> worldEffect;
  float duration = 3;
};
ENGINE_CLASS(SpeedAura);

}  // namespace
}  // namespace game
