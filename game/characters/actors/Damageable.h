#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/characters/damage/HitData.h"

namespace game {

class Health;

// The face by which a character can be hit; it sits on the object of the character's collider, and
// belongs to the character there or above unless content names another.
// Nothing happens to it before its first frame.
class Damageable : public engine::Component, public IDamageable {
 public:
  Character& Owner() const { return *owner; }
  game::Health& Health() const;

  game::Side Side() const override;
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override;
  engine::Event<Character*>& DeathEvent() override;
  engine::Vector2 Position() const override;
  bool Reachable() const override;
  bool IsDestructible() const override { return false; }
  // Nothing saves from this one.
  void AbsoluteKill();

  // For what content wires.
  engine::AuthoredEvent<> InspectorDeathEvent;
  engine::AuthoredEvent<> InspectorDamageTakenEvent;

  static void Describe(engine::Description<Damageable>& d);

 protected:
  // Before all that listens to it.
  int WakeOrder() const override { return -110; }
  void Awake() override;
  void Start() override;

 private:
  void TellDeath() { InspectorDeathEvent(); }
  void TellDamage() { InspectorDamageTakenEvent(); }

  engine::Ref<Character> owner;
  bool initialized = false;
};

}  // namespace game
