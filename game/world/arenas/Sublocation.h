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

// What is seen of the world over the whole width of these grounds, from the first to the last.
Limit WidthOf(const engine::Tilemap& first, const engine::Tilemap& last);

// One island of a chain: a small place with two ends. Its camera and barriers are wired in content,
// such as to the fight that takes place on it.
class Sublocation : public InitializableBehaviour<Location&> {
 public:
  // By its chain. Finds its ends, and sets up what is on it.
  void Initialize(Location& ownLocation) override;

  engine::Tilemap& GroundTilemap() const { return *groundTilemap; }
  // From its own object to where it begins.
  engine::Vector2 StartOffset() const;
  engine::Vector2 EndPosition() const;

  // The camera stays on this island, or only doesn't look beyond it.
  void SetLimitsToCamera();
  void ResetLimit();
  void SetRightLimitToCamera();
  void ResetRightLimit();

  // At both of its ends.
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

// Leads from one island to the next.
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
