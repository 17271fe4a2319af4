#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"

namespace engine {
class Template;
class Tilemap;
}  // namespace engine

namespace game {

class Location;
struct Limit;

// Returns limits that keep the camera between the left end of the first tilemap and the right end
// of the last one.
Limit WidthOf(const engine::Tilemap& first, const engine::Tilemap& last);

// One island of an IslandLocation. Events in the content files (JSON) call its methods for the
// camera and the barriers, for example when the fight on the island begins.
class Sublocation : public InitializableBehaviour<Location&> {
 public:
  // Called by the IslandLocation. Moves startPoint and endPoint to the ends of the ground, and
  // initializes everything on the island.
  void Initialize(Location& ownLocation) override;

  engine::Tilemap& GroundTilemap() const { return *groundTilemap; }
  // The vector from the position of this object to startPoint.
  engine::Vector2 StartOffset() const;
  engine::Vector2 EndPosition() const;

  // SetLimitsToCamera keeps the camera on this island. SetRightLimitToCamera only keeps it from
  // looking beyond the right end. The other two methods remove these limits.
  void SetLimitsToCamera();
  void ResetLimit();
  void SetRightLimitToCamera();
  void ResetRightLimit();

  // SpawnBarriers closes both ends of the island, and DestroyBarriers opens them.
  void SpawnBarriers();
  void DestroyBarriers();

  static void Describe(engine::Description<Sublocation>& d);

 private:
  Limit RightLimit() const;

  engine::Ref<engine::Tilemap> groundTilemap;
  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
  engine::Ref<engine::Template> barrierTemplate;
  engine::Ref<Location> location;
  std::vector<engine::Ref<engine::SceneObject>> barriers;
  bool boundsCompressed = false;
};

// A piece such as a bridge that leads from one island to the next.
class Connector : public engine::Component {
 public:
  engine::Vector2 StartOffset() const;
  engine::Vector2 EndPosition() const;

  static void Describe(engine::Description<Connector>& d);

 private:
  engine::Ref<engine::Tilemap> groundTilemap;
  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
};

}  // namespace game
