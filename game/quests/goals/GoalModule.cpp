/*
 * Ties a module to its Goal from Initialize until Terminate, and reaches the player and the goal's
 * locations through it.
 */
#include "game/quests/goals/GoalModule.h"

#include "game/foundation/collections/Lists.h"
#include "game/quests/Quest.h"
#include "game/world/locations/LocationManager.h"

namespace game {

void GoalModule::Initialize(game::Goal& ownGoal) {
  goal = &ownGoal;
  OnInitialize();
}

void GoalModule::Terminate() {
  // Runs before goal is cleared, so that overrides can still use Goal() and Owner().
  OnTerminate();
  goal = nullptr;
}

Player& GoalModule::Owner() const { return goal->Step().Quest().Owner(); }

const Location* GoalModule::CurrentLocation() const {
  const auto* manager = LocationManager::Instance();
  const Location* location = manager ? manager->CurrentLocation() : nullptr;
  return location && Contains(goal->Asset().LocationAssets(), &location->Asset()) ? location
                                                                                  : nullptr;
}

}  // namespace game
