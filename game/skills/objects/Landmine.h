#pragma once

#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/damage/IExplosion.h"

namespace game {

class PhysicalTrigger;

// A mine on the ground. It explodes when an enemy steps on it, or when it has been hit three times.
// After two minutes it disappears. It then deactivates itself, which returns it to its pool.
class Landmine : public engine::Component, public IDamageable {
 public:
  void Spawn(HitData hit, engine::Vector2 knockPower, engine::Vector2 position,
             engine::TemplateOf<IExplosion> explosion);
  void Detonate();

  game::Side Side() const override { return hitData.Side(); }
  // Counts the hits. Their damage doesn't matter.
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return hitPoints > 0; }
  engine::Event<Character*>& DeathEvent() override { return deathEvent; }
  engine::Vector2 Position() const override;

  static void Describe(engine::Description<Landmine>& d);

 private:
  void OnTouched(engine::Collider& other);
  void Disable();

  engine::Ref<PhysicalTrigger> physicalTrigger;
  engine::Ref<engine::SceneObject> spawnPoint;  // where the explosion appears
  engine::Event<Character*> deathEvent;         // passes the character who laid the mine
  HitData hitData;
  engine::TemplateOf<IExplosion> explosionTemplate;
  int hitPoints = 0;
};

}  // namespace game
