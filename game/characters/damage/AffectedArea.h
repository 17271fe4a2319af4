#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/IExplosion.h"

namespace game {

class OverlapTriggerBase;

// An area such as burning ground or a cloud of poison. Hits each enemy inside its shape again and
// again. At the end it deactivates its object, which returns it to the Pooler.
class AffectedArea : public engine::Component {
 public:
  AffectedArea& SetIgnoreList(IgnoreList list);
  AffectedArea& SetPosition(engine::Vector2 position);

  // Hits every hitFrequency seconds. attackType has no effect.
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             float hitFrequency, float duration, EffectFactory effects);
  void Spawn(const HitData& hit, float hitFrequency, float duration);

  static void Describe(engine::Description<AffectedArea>& d);

 protected:
  void OnDisable() override;

 private:
  engine::Routine Affect(HitData hit, float hitFrequency, float duration);
  void TryDealDamage(const HitData& hit, engine::Collider& target);

  engine::Ref<OverlapTriggerBase> overlapTrigger;
  float startDamageIn = 0.5f;
  float endDamageIn = 0.5f;
  engine::AuthoredEvent<> startEvent;
  engine::AuthoredEvent<> endEvent;
  IgnoreList ignoreList;
};

}  // namespace game
