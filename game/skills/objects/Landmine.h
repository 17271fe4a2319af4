#pragma once

#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IExplosion.h"

namespace engine {
class Body;
}

namespace game {

class PhysicalTrigger;

// Lies on the ground until an enemy treads on it, or somebody breaks it. Gone by itself after two
// minutes. Hides itself then, which gives it back to its pool.
class Landmine : public engine::Component, public IDamageable {
 public:
  void Spawn(HitData hit, engine::Vector2 knockPower, engine::Vector2 position,
             engine::TemplateOf<IExplosion> explosion);
  void Detonate();

  game::Side Side() const override { return hitData.Side(); }
  // Every hit is one, however hard.
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return hitPoints > 0; }
  engine::Event<Character*>& DeathEvent() override { return deathEvent; }
  engine::Vector2 Position() const override;

  static void Describe(engine::Description<Landmine>& d);

 private:
  void OnTouched(engine::Collider& other);
  void Disable();

  engine::Ref<PhysicalTrigger> physicalTrigger;
  engine::Ref<engine::SceneObject> spawnPoint;  // of the explosion
  engine::Event<Character*> deathEvent;         // with who has laid it
  HitData hitData;
  engine::TemplateOf<IExplosion> explosionTemplate;
  int hitPoints = 0;
};

// A thrown one: gone with the first thing that it meets.
class LandmineInFlight : public engine::Component {
 public:
  void Spawn(engine::Vector2 position, engine::Vector2 velocity);

  static void Describe(engine::Description<LandmineInFlight>& d);

 protected:
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  engine::Ref<engine::Body> body;
  float lifeTime = 120;
};

}  // namespace game
