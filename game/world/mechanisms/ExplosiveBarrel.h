#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/HitData.h"
#include "game/foundation/Cached.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace engine {
class Body;
}

namespace game {

class ExplosionV2;

// The first blow lights its fuse, and soon it goes up with everybody around, friend or foe. Fire
// makes that sooner. Until then every blow pushes it along.
class ExplosiveBarrel : public engine::Component,
                        public IDamageable,
                        public IInitializable<Location&>,
                        public IRespawnable {
 public:
  void Initialize(Location& ownLocation) override;

  // Lights its fuse without a blow.
  void Ignite();

  game::Side Side() const override { return side; }
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return !exploded; }
  // Nobody goes for a lit one by himself, or monsters would strike it back at the hero.
  bool Reachable() const override { return !triggered; }
  engine::Event<Character*>& DeathEvent() override { return deathEvent; }
  engine::Vector2 Position() const override;
  void Remove() override;

  static void Describe(engine::Description<ExplosiveBarrel>& d);

 private:
  void Burn(float delay);
  engine::Routine WaitAndExplode(float delay);
  void Explode();
  void KnockBack(engine::Vector2 center);
  void TryCalculateDamage();

  struct Events {
    engine::AuthoredEvent<Location&> Initialize;
    engine::AuthoredEvent<> Hit;
    engine::AuthoredEvent<float> Triggered;  // how many fuses of this length burn in a second
    engine::AuthoredEvent<> Explode;

    static void Describe(engine::Description<Events>& d);
  };

  game::Side side = game::Side::None;
  engine::Ref<engine::Body> rigidbody;
  CachedFloat damage = 800;
  float explosionDelay = 3;
  engine::TemplateOf<ExplosionV2> explosionTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
  Events events;
  engine::Ref<Location> location;
  engine::Event<Character*> deathEvent;  // it dies of itself, so nobody is told
  bool triggered = false;
  bool exploded = false;
};

}  // namespace game
