#include "game/foundation/GameTime.h"

#include "engine/time/World.h"

namespace game {
namespace {

std::set<const void*> callers;

const engine::Clock& Clock() { return engine::World::Current().clock; }

}  // namespace

void GameTime::Pause(const void* caller) {
  if (callers.insert(caller).second) UpdateTime();
}

void GameTime::Unpause(const void* caller) {
  if (callers.erase(caller) > 0) UpdateTime();
}

void GameTime::UnpauseAll() {
  callers.clear();
  UpdateTime();
}

bool GameTime::IsPaused() { return !callers.empty(); }

void GameTime::UpdateTime() { engine::World::Current().clock.SetScale(IsPaused() ? 0 : 1); }

float GetDeltaTime(TimeScale scale) {
  switch (scale) {
    case TimeScale::Physics:
      return engine::Clock::StepDelta();
    case TimeScale::Unscaled:
      return Clock().RealDelta();
    default:
      return Clock().Delta();
  }
}

}  // namespace game
