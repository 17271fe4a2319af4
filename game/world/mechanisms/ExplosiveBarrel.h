#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/IDamageable.h"
#include "game/foundation/Cached.h"
#include "game/world/spawners/ObjectSpawners.h"

namespace engine {
class Body;
}

namespace game {

class ExplosionV2;

// A barrel that explodes some time after the first hit and hurts all characters around it, friends
// and enemies. Fire makes the fuse burn faster. Until the explosion, each hit pushes the barrel
// away.
class ExplosiveBarrel : public engine::Component,
                        public IDamageable,
                        public IInitializable<Location&>,
                        public IRespawnable {
 public:
  void Initialize(Location& ownLocation) override;

  // Lights the fuse without a hit.
  void Ignite();

  game::Side Side() const override { return side; }
  bool TakeDamage(const HitData& hit) override;
  bool IsAlive() const override { return !exploded; }
  // Characters don't attack a barrel whose fuse is burning. Otherwise monsters would push it back
  // to the hero with their hits.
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
    // The value is 1 divided by the seconds that the fuse burns. Use it as the speed of an
    // animation that is one second long: it then ends with the explosion.
    engine::AuthoredEvent<float> Triggered;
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
  engine::Event<Character*> deathEvent;  // never raised: the barrel explodes, but doesn't die
  bool triggered = false;
  bool exploded = false;
};

}  // namespace game
