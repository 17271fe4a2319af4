#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Holds the points at which spawners can place chests, plants and other objects: its child objects.
// Each point is used only once.
class SpawnPointsHolder : public engine::Component {
 public:
  using Points = std::vector<engine::Ref<engine::SceneObject>>;

  // Chooses points at random. Returns fewer if there aren't enough left.
  Points GetPoints(int neededAmount);
  // Adds a point after Awake, for locations that are generated. Hides the marker of the point.
  void Add(engine::SceneObject& point);

  static void Describe(engine::Description<SpawnPointsHolder>&) {}

 protected:
  int WakeOrder() const override { return -1; }
  void Awake() override;

 private:
  Points allPoints;
};

}  // namespace game
