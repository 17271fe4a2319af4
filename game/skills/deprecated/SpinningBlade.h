#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/characters/ILocation.h"
#include "game/characters/damage/IDamageable.h"

namespace engine {
class Body;
}  // namespace engine

namespace game {

// A spinning blade that flies forward, stops at enemies, and hits them again and again.
class SpinningBlade : public LocationPoolable {
 public:
  void Spawn(Character& thrower, float damage, float dirX, engine::Vector2 position);
  // The blade stays where it is for stayTime seconds, and then returns to its thrower. Without this
  // call it disappears at the end of its way.
  void StayAndReturn();
  void Despawn() { Release(); }

  static void Describe(engine::Description<SpinningBlade>& d);

 protected:
  void OnPoolEnd() override;
  void FixedStep() override;
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;

 private:
  engine::Routine Forward();
  engine::Routine Stay();
  void DealDamage(IDamageable& target);

  engine::Ref<engine::Body> body;
  float speed = 150;
  float forwardTime = 0.5f;
  float stayTime = 2;
  float dealDamageEvery = 0.2f;
  engine::Vector2 knockPower{100, 50};
  float knockBackDuration = 0.1f;
  engine::AuthoredEvent<> spawnEvent;

  std::vector<engine::Ref<IDamageable>> targets;
  float damageTimer = 0;
  engine::Ref<Character> owner;
  float damageMultip = 0;
};

}  // namespace game
