/*
 * Runs two timers side by side from the moment Initialize is called: one calls the passed
 * function, the other switches the object off. Update does nothing before Initialize and again
 * after the second timer has run out, which lets the portal be opened anew.
 */
#include "game/characters/actors/SpawnerPortal.h"

#include <utility>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(SpawnerPortal);

void SpawnerPortal::Describe(engine::Description<SpawnerPortal>& d) {
  d.Field("spawnIn", &SpawnerPortal::spawnIn)
      .Field("disableIn", &SpawnerPortal::disableIn)
      .Field("startEvent", &SpawnerPortal::startEvent)
      .Field("spawnEvent", &SpawnerPortal::spawnEvent)
      .Field("endEvent", &SpawnerPortal::endEvent);
}

void SpawnerPortal::Initialize(std::function<void()> spawnAction) {
  if (initialized) return;
  initialized = true;
  onSpawn = std::move(spawnAction);
  spawnTimer = disableTimer = {};
  startEvent();
}

void SpawnerPortal::Update() {
  if (!initialized) return;
  spawnTimer.Update(Time().Delta());
  disableTimer.Update(Time().Delta());
  if (spawnTimer > spawnIn) {
    spawnTimer.Finish();
    // Empties onSpawn before the call, so that each opening runs the function at most once.
    if (auto spawn = std::exchange(onSpawn, {})) spawn();
    spawnEvent();
  }
  if (disableTimer > disableIn) {
    initialized = false;
    Object().SetActive(false);
    endEvent();
  }
}

}  // namespace game
