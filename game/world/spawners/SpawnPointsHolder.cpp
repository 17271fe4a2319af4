/*
 * Hands out points for spawning at random, without giving the same entry twice. Add fills the
 * list, called by Awake or by other code, and GetPoints removes from it whatever it returns.
 */
#include "game/world/spawners/SpawnPointsHolder.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(SpawnPointsHolder);

void SpawnPointsHolder::Awake() {
  for (engine::SceneObject* point : Object().Children()) Add(*point);
}

void SpawnPointsHolder::Add(engine::SceneObject& point) {
  allPoints.push_back(&point);
  // Hide the marker of the point: only level designers need to see it.
  point.SetActive(false);
}

SpawnPointsHolder::Points SpawnPointsHolder::GetPoints(int neededAmount) {
  Points given;
  while (neededAmount-- > 0 && !allPoints.empty()) {
    const int count = static_cast<int>(allPoints.size());
    // With 3 points left, the index is 0, 1 or 2.
    const auto chosen = allPoints.begin() + engine::SharedRandom().Range(0, count);
    given.push_back(*chosen);
    allPoints.erase(chosen);
  }
  return given;
}

}  // namespace game
