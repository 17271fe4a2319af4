/*
 * Runs an area through a warning phase, an active phase and an ending phase, which callers follow
 * through two flags. Spawn resets isFinished, activates the object and starts the routine that
 * does the timing.
 */
#include "game/characters/deprecated/SyncedAffectedArea.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(SyncedAffectedArea);

void SyncedAffectedArea::Describe(engine::Description<SyncedAffectedArea>& d) {
  d.Needed("overlapTrigger", &SyncedAffectedArea::overlapTrigger)
      .Field("startDamageIn", &SyncedAffectedArea::startDamageIn)
      .Field("endDamageIn", &SyncedAffectedArea::endDamageIn)
      .Field("startEvent", &SyncedAffectedArea::startEvent)
      .Field("endEvent", &SyncedAffectedArea::endEvent);
}

SyncedAffectedArea& SyncedAffectedArea::SetPosition(engine::Vector2 position) {
  Object().SetPosition(position);
  return *this;
}

void SyncedAffectedArea::Spawn(float duration) {
  isFinished = false;
  Object().SetActive(true);
  StartRoutine(Run(duration));
}

// Doesn't look at isActive, so callers have to check IsActive() themselves.
std::vector<engine::Collider*> SyncedAffectedArea::GetColliders() const {
  return overlapTrigger->GetColliders();
}

void SyncedAffectedArea::OnDisable() { isActive = false; }

// With the default delays and a duration of 2, the area is active from 0.5 to 2.5 seconds after
// the start, and finished at 3.
engine::Routine SyncedAffectedArea::Run(float duration) {
  startEvent();
  co_yield engine::Seconds{startDamageIn};
  isActive = true;
  co_yield engine::Seconds{duration};
  isActive = false;
  endEvent();
  co_yield engine::Seconds{endDamageIn};
  isFinished = true;
}

}  // namespace game
