#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

// Its children are places where something may stand: chests, plants, crystals. Each is given away
// once.
class SpawnPointsHolder : public engine::Component {
 public:
  using Points = std::vector<engine::Ref<engine::SceneObject>>;

  // In no order; fewer when there aren't as many left.
  Points GetPoints(int neededAmount);
  // One more, for places that are put together after it has woken. It is no longer seen.
  void Add(engine::SceneObject& point);

  static void Describe(engine::Description<SpawnPointsHolder>&) {}

 protected:
  int WakeOrder() const override { return -1; }
  void Awake() override;

 private:
  Points allPoints;
};

}  // namespace game
