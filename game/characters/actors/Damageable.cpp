/*
 * Forwards hits and questions to the character that owns this component, whose stats hold the
 * health. Awake finds the owner, Start connects the authored events, and only then do hits count.
 */
#include "game/characters/actors/Damageable.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"

namespace game {

ENGINE_CLASS(Damageable);

void Damageable::Describe(engine::Description<Damageable>& d) {
  d.Field("owner", &Damageable::owner)
      .Field("inspectorDeathEvent", &Damageable::InspectorDeathEvent)
      .Field("inspectorDamageTakenEvent", &Damageable::InspectorDamageTakenEvent)
      .Method("AbsoluteKill", &Damageable::AbsoluteKill);
}

void Damageable::Awake() {
  if (!owner) owner = Object().GetInParents<Character>();
}

void Damageable::Start() {
  // This can't be done in Awake: it runs before the Awake of the character (-110 against -100),
  // which creates the stats.
  Health().DeathEvent.Add(this, &Damageable::TellDeath);
  Health().DamageTakenEvent.Add(this, &Damageable::TellDamage);
  initialized = true;
}

game::Health& Damageable::Health() const { return owner->Stats().health; }
game::Side Damageable::Side() const { return owner->Side(); }
// Before Start this returns false, as for a hit that didn't land, and the health isn't touched.
bool Damageable::TakeDamage(const HitData& hit) { return initialized && Health().TakeDamage(hit); }
bool Damageable::IsAlive() const { return !owner->Dead(); }
engine::Event<Character*>& Damageable::DeathEvent() { return Health().DeathEvent; }
engine::Vector2 Damageable::Position() const { return Object().Position(); }
bool Damageable::Reachable() const { return owner->Reachable(); }
void Damageable::AbsoluteKill() { Health().AbsoluteKill(); }

}  // namespace game
