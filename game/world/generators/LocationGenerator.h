#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/world/generators/LocationPart.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/spawners/EnemySpawner.h"

namespace engine {
class Tilemap;
}

namespace game {

// Puts a location together from random pieces each time the hero enters it. Copies a first piece,
// then random pieces until the ground is long enough, and then a last piece into the tilemaps of
// the location.
//
// Each piece begins one cell to the right of the existing ground, at the same height. So a location
// may have several generators: each one continues where the previous one stopped. The generators
// run before the location initializes its objects. So monsters and chests from the pieces are
// initialized together with all others.
class LocationGenerator : public engine::Component,
                          public IBeforeLocationInitializeCallbackReceiver {
 public:
  void OnBeforeLocationInitialize() override { Generate(); }
  void Generate();

  void SpawnPart(const engine::TemplateOf<LocationPart>& part);
  // Null when there are no pieces to choose from.
  engine::TemplateOf<LocationPart> SelectPart() const;
  // Returns this generator's tilemap with the same name as the source. If there is none yet,
  // creates an empty one that is drawn in the same layer and color as the source.
  engine::Tilemap& GetOrCreateTilemap(const engine::Tilemap& source);

  static void Describe(engine::Description<LocationGenerator>& d);

 private:
  void SpawnTerrain();
  void CopyTiles(const LocationPart& part, engine::Cell offset);
  void TakeContent(const LocationPart& part, engine::Vector2 offset);
  void PopulateSpawners();
  void TrySetStartPoint();

  int requiredCellLength = 100;  // in cells, without the last piece
  engine::Ref<engine::SceneObject> tilemapsGrid;
  // Null if there is no special first or last piece.
  engine::TemplateOf<LocationPart> startPart;
  engine::TemplateOf<LocationPart> endPart;
  std::vector<engine::TemplateOf<LocationPart>> parts;
  // The kinds of monsters for all pieces. If this list is empty, the spawners of each piece keep
  // the kinds that are set in the piece.
  std::vector<EnemyStruct> enemyStructs;
  engine::Ref<engine::Tilemap> groundTilemap;
  engine::Ref<engine::Tilemap> platformTilemap;
  engine::Ref<engine::Tilemap> backgroundTilemap;
  engine::Ref<engine::SceneObject> spawnPoints;
  engine::Ref<Location> location;

  int currentCellLength = 0;
  std::vector<engine::Ref<engine::Tilemap>> tilemaps;
};

}  // namespace game
