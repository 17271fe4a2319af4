#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/characters/damage/IDamageable.h"

namespace game {

class Health;

// Lets a character be hit. This component belongs on the object of a collider: whatever hits that
// collider damages the character. If the JSON names no owner, the owner is the character on the
// same object or the nearest one above.
//
// Ignores all hits before Start.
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
  // Kills the owner at once. Nothing can prevent this death.
  void AbsoluteKill();

  // Events that content files (JSON) can connect to methods of other components.
  engine::AuthoredEvent<> InspectorDeathEvent;
  engine::AuthoredEvent<> InspectorDamageTakenEvent;

  static void Describe(engine::Description<Damageable>& d);

 protected:
  // Awake sets the owner. So it has to run before the Awake of components that use this one.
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
