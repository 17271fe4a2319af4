#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Tilemap;
}

namespace game {

// Where a piece is to be used: a place of its own, or the way between two.
ENGINE_ENUM(LocationPartType, int, Main, Transitional);

// A piece of which places are put together. It is never seen itself: a LocationGenerator takes out
// what lies in it.
class LocationPart : public engine::Component {
 public:
  engine::Tilemap& GroundTilemap() const { return *groundTilemap; }
  // The others may be missing.
  engine::Tilemap* PlatformTilemap() const { return platformTilemap.Get(); }
  engine::Tilemap* BackgroundTilemap() const { return backgroundTilemap.Get(); }
  engine::SceneObject* Content() const { return content.Get(); }
  // Its children are points at which the place may put something.
  engine::SceneObject* SpawnPoints() const { return spawnPoints.Get(); }
  // The surface at both ends.
  engine::Vector2 StartPosition() const;
  engine::Vector2 EndPosition() const;
  // How many cells of ground it is wide.
  int GetCellLength() const;

  static void Describe(engine::Description<LocationPart>& d);

 private:
  LocationPartType type = LocationPartType::Main;
  engine::Ref<engine::Tilemap> groundTilemap;
  engine::Ref<engine::Tilemap> platformTilemap;
  engine::Ref<engine::Tilemap> backgroundTilemap;
  engine::Ref<engine::SceneObject> content;
  engine::Ref<engine::SceneObject> spawnPoints;
  // Marks for whoever builds the piece.
  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
};

}  // namespace game
