#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"

namespace game {

// An area such as a storm or a cloud. Hits each enemy in its trigger again and again. Each enemy
// has its own timer, so that not all are hit at the same moment. At the end the area deactivates
// its object, which returns it to the Pooler.
class AsyncAffectedArea : public engine::Component {
 public:
  AsyncAffectedArea& SetPosition(engine::Vector2 position);

  // Hits each enemy every hitFrequency seconds. attackType has no effect.
  void Spawn(const HitData& hit, float hitFrequency, float duration);
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             float hitFrequency, float duration, EffectFactory effects);

  engine::AuthoredEvent<> StartEvent;
  engine::AuthoredEvent<> EndEvent;

  static void Describe(engine::Description<AsyncAffectedArea>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisable() override { targets.clear(); }

 private:
  struct Target {
    engine::Ref<IDamageable> damageable;
    float time;  // seconds since the last hit
  };

  engine::Routine Affect(float duration);
  void HitWhoIsDue();
  void TryDealDamage(IDamageable& target);

  float startDamageIn = 0.5f;
  float endDamageIn = 0.5f;
  engine::Ref<engine::Template> hitEffectTemplate;
  float hitShake = 10;

  HitData hitData;
  float frequency = 0;
  std::vector<Target> targets;
};

}  // namespace game
