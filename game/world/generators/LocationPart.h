#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Tilemap;
}

namespace game {

// A note for level designers, which the game ignores: whether a piece has something in it (Main),
// or only leads from one piece to the next (Transitional).
ENGINE_ENUM(LocationPartType, int, Main, Transitional);

// A piece out of which a LocationGenerator builds a location. The piece itself is never active: the
// generator copies its tiles and moves its objects into the location.
class LocationPart : public engine::Component {
 public:
  engine::Tilemap& GroundTilemap() const { return *groundTilemap; }
  // The next four getters return null if the piece has no such object.
  engine::Tilemap* PlatformTilemap() const { return platformTilemap.Get(); }
  engine::Tilemap* BackgroundTilemap() const { return backgroundTilemap.Get(); }
  engine::SceneObject* Content() const { return content.Get(); }
  // The children of this object are points at which the location may place something, such as
  // chests.
  engine::SceneObject* SpawnPoints() const { return spawnPoints.Get(); }
  // Positions of the ground's surface at the left and the right end of the piece.
  engine::Vector2 StartPosition() const;
  engine::Vector2 EndPosition() const;
  // The width of the ground in cells.
  int GetCellLength() const;

  static void Describe(engine::Description<LocationPart>& d);

 private:
  LocationPartType type = LocationPartType::Main;
  engine::Ref<engine::Tilemap> groundTilemap;
  engine::Ref<engine::Tilemap> platformTilemap;
  engine::Ref<engine::Tilemap> backgroundTilemap;
  engine::Ref<engine::SceneObject> content;
  engine::Ref<engine::SceneObject> spawnPoints;
  // Markers for level designers, which the game ignores.
  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
};

}  // namespace game
