#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Each child object marks a point at which a spawner can place a chest, a plant or another object.
// Each point is used only once.
class SpawnPointsHolder : public engine::Component {
 public:
  using Points = std::vector<engine::Ref<engine::SceneObject>>;

  // Chooses points at random that aren't used yet. Returns fewer if there aren't enough left.
  Points GetPoints(int neededAmount);
  // Adds a point after Awake. Needed for locations that are generated. Hides the marker of the
  // point.
  void Add(engine::SceneObject& point);

  static void Describe(engine::Description<SpawnPointsHolder>&) {}

 protected:
  int WakeOrder() const override { return -1; }
  void Awake() override;

 private:
  Points allPoints;
};

}  // namespace game
