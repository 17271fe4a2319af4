/*
 * Moves an object in a straight line to a fixed point, frame by frame, by setting its position.
 * Spawn places and turns it and starts MoveToRoutine, which on arrival calls onArrival, fires
 * endEvent, waits for disableObjectIn seconds and releases the object.
 */
#include "game/skills/objects/GuidedProjectile.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/Flight.h"

namespace game {

ENGINE_CLASS(GuidedProjectile);

void GuidedProjectile::Describe(engine::Description<GuidedProjectile>& d) {
  d.Field("disableObjectIn", &GuidedProjectile::disableObjectIn)
      .Field("spawnEvent", &GuidedProjectile::spawnEvent)
      .Field("endEvent", &GuidedProjectile::endEvent);
}

void GuidedProjectile::Spawn(engine::Vector2 start, engine::Vector2 target, float speed,
                             std::function<void()> onArrival) {
  Object().SetPosition(start);
  LookAt(target);
  Object().SetActive(true);
  spawnEvent();
  StartRoutine(MoveToRoutine(target, speed, std::move(onArrival)));
}

void GuidedProjectile::LookAt(engine::Vector2 target) {
  engine::Vector2 way = target - Object().Position();
  // At the target itself there is no direction to look in, so the old rotation stays.
  if (way.Length() > 0) Object().SetRotation(AngleOf(way));
}

engine::Routine GuidedProjectile::MoveToRoutine(engine::Vector2 target, float speed,
                                                std::function<void()> onArrival) {
  constexpr float arrivedWithin = 1;
  for (;;) {
    engine::Vector2 way = target - Object().Position();
    // Capped, so that a long frame can't overshoot the target. At 12.5 away, with a speed of 600
    // and a frame of 0.02 s, the step is 12, and the 0.5 that is left counts as arrived.
    float step = std::min(speed * Time().Delta(), way.Length());
    Object().SetPosition(Object().Position() + way.Normalized() * step);
    if (way.Length() - step < arrivedWithin) break;
    co_yield engine::NextFrame{};
  }
  if (onArrival) onArrival();
  endEvent();
  co_yield engine::Seconds{disableObjectIn};
  Release();
}

void GuidedProjectile::OnPoolEnd() { Object().SetActive(false); }

}  // namespace game
