/*
 * Lets a pooled rain fall on several places and hit the enemies below it at intervals. Spawn takes
 * one RainPart from the pool for each position, joins their triggers in one combined trigger and
 * starts Fall. Fall runs the damage and the visuals on two separate clocks, then releases the
 * rain. OnPoolEnd gives the parts back.
 */
#include "game/skills/objects/Rain.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(RainPart);
ENGINE_CLASS(Rain);

void RainPart::Describe(engine::Description<RainPart>& d) {
  d.Needed("overlapTrigger", &RainPart::overlapTrigger)
      .Field("startEvent", &RainPart::startEvent)
      .Field("stopEvent", &RainPart::stopEvent);
}

void RainPart::SetPosition(engine::Vector2 position) { Object().SetPosition(position); }
void RainPart::OnPoolStart() {
  LocationPoolable::OnPoolStart();
  Object().SetActive(true);
}
void RainPart::OnPoolEnd() { Object().SetActive(false); }

void Rain::Describe(engine::Description<Rain>& d) {
  d.Needed("overlapTrigger", &Rain::overlapTrigger);
}

void Rain::OnPoolStart() {
  LocationPoolable::OnPoolStart();
  Object().SetActive(true);
}

void Rain::Spawn(Settings rain, const HitData& hit) {
  settings = std::move(rain);
  hitData = hit;
  // Set on the rain's own copy, so the caller's HitData stays as it was.
  hitData.ofArea = true;
  for (engine::Vector2 position : settings.positions) {
    auto& part = PoolerV3::GetObject(settings.partTemplate);
    part.SetPosition(position);
    overlapTrigger->AddTrigger(part.OverlapTrigger());
    parts.push_back(&part);
  }
  StartRoutine(Fall());
}

engine::Routine Rain::Fall() {
  for (const auto& part : parts) {
    if (part) part->OnStart();
  }
  co_yield engine::Seconds{settings.damageDelay};
  // Starts at 0, so that the first hit comes right after damageDelay and not one interval later.
  float untilHit = 0;
  float damageLeft = settings.duration;
  float visualsLeft = settings.visualsDuration;
  bool stopped = false;
  while (damageLeft > 0 || visualsLeft > 0) {
    damageLeft -= Time().Delta();
    visualsLeft -= Time().Delta();
    if (untilHit > 0) {
      untilHit -= Time().Delta();
    } else if (damageLeft > 0) {
      // hitFrequency is a pause in seconds, not a rate: 0.5 hits about twice a second, 2 every
      // other second.
      untilHit = settings.hitFrequency;
      HitAll();
    }
    co_yield engine::NextFrame{};
    // The visuals may end before the damage or after it. The flag makes the parts stop once,
    // although the loop may go on for the damage.
    if (stopped || visualsLeft >= 0) continue;
    stopped = true;
    for (const auto& part : parts) {
      if (part) part->OnStop();
    }
  }
  co_yield engine::Seconds{settings.despawnDelay};
  Release();
}

// Passes over colliders whose object has no IDamageable, and targets that the side of the hit may
// not attack.
void Rain::HitAll() {
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* target = each->Object().Get<IDamageable>();
    if (target && CanBeAttackedBy(*target, hitData.Side())) target->TakeDamage(hitData);
  }
}

void Rain::OnPoolEnd() {
  overlapTrigger->ClearTriggers();
  // Empties the list before the parts are released. Otherwise the next Spawn would add its parts
  // to those of the last rain.
  for (const auto& part : std::exchange(parts, {})) {
    if (part) part->Release();
  }
  hitData = {};
  Object().SetActive(false);
}

}  // namespace game
