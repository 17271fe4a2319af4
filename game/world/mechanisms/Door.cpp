/*
 * Moves a door between two points. Open and Close both go through Move, which replaces the running
 * Slide with a new one, so that two slides never pull the visible part in different directions.
 */
#include "game/world/mechanisms/Door.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Door);

void Door::Describe(engine::Description<Door>& d) {
  d.Needed("visualBody", &Door::visualBody)
      .Needed("physicalBody", &Door::physicalBody)
      .Needed("openedPoint", &Door::openedPoint)
      .Needed("closedPoint", &Door::closedPoint)
      .Field("speed", &Door::speed)
      .Method("Open", &Door::Open)
      .Method("Close", &Door::Close);
}

void Door::Open() { Move(openedPoint->Position()); }
void Door::Close() { Move(closedPoint->Position()); }

void Door::Move(engine::Vector2 target) {
  running.Stop();
  running = StartRoutine(Slide(target));
}

engine::Routine Door::Slide(engine::Vector2 target) {
  constexpr float close = 1;
  physicalBody->MoveTo(target);
  for (;;) {
    const engine::Vector2 left = target - visualBody->Position();
    // Ends within one unit on both axes, so the visible part may stop slightly short of the
    // target. At 200 units per second, a step of 0.02 seconds covers 4 units.
    if (std::abs(left.x) <= close && std::abs(left.y) <= close) break;
    co_yield engine::NextStep{};
    visualBody->SetPosition(
        engine::MoveTowards(visualBody->Position(), target, speed * engine::Clock::StepDelta()));
  }
  physicalBody->MoveTo(target);
}

}  // namespace game
