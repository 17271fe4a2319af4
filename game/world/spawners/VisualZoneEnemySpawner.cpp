/*
 * Starts a wave of monsters when a zone comes into view or leaves it, depending on the trigger.
 * Initialize subscribes to the events of the zone, and OnSeen and OnLeft pass them on to
 * WaveSpawner, which calls Portal and OnPlaced in turn for the monsters it creates.
 */
#include "game/world/spawners/VisualZoneEnemySpawner.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/actors/SpawnerPortal.h"
#include "game/characters/movement/Walk.h"
#include "game/presentation/visuals/VisualTrigger.h"

namespace game {

ENGINE_CLASS(VisualZoneEnemySpawner);

void VisualZoneEnemySpawner::Initialize(Location& location) {
  WaveSpawner::Initialize(location);
  visualTrigger->BecameVisible.Add(this, &VisualZoneEnemySpawner::OnSeen);
  visualTrigger->BecameInvisible.Add(this, &VisualZoneEnemySpawner::OnLeft);
}

engine::TemplateOf<SpawnerPortal> VisualZoneEnemySpawner::Portal() const {
  // An empty template makes WaveSpawner place the monster directly, even if PortalTemplate is set.
  return delay == SpawnDelay::Portals ? PortalTemplate : engine::TemplateOf<SpawnerPortal>();
}

void VisualZoneEnemySpawner::OnPlaced(MobCharacter& enemy) {
  // Mirroring the spawner with a negative x scale turns its monsters to the left.
  if (Object().Scale().x > 0) {
    enemy.Walk()->LookRight();
  } else {
    enemy.Walk()->LookLeft();
  }
  if (setTarget && Player::Current()) enemy.SetTargetIfAggressive(*Player::Current());
}

void VisualZoneEnemySpawner::OnSeen() {
  // Parked monsters return whatever the trigger is. StartWave has an effect only the first time.
  BringBack();
  if (trigger == SpawnTrigger::Straight) StartWave();
}

void VisualZoneEnemySpawner::OnLeft() {
  if (trigger == SpawnTrigger::Ambush) StartWave();
}

void VisualZoneEnemySpawner::Describe(engine::Description<VisualZoneEnemySpawner>& d) {
  d.Base<WaveSpawner>()
      .Needed("visualTrigger", &VisualZoneEnemySpawner::visualTrigger)
      .Field("trigger", &VisualZoneEnemySpawner::trigger)
      .Field("delay", &VisualZoneEnemySpawner::delay)
      .Field("PortalTemplate", &VisualZoneEnemySpawner::PortalTemplate)
      .Field("setTarget", &VisualZoneEnemySpawner::setTarget);
}

}  // namespace game
