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

// Puts its location together anew at each visit: a first piece, others by chance until the place is
// long enough, and a last one. Each begins one cell beside the end of the ground and as high, so a
// place may have several generators, which go on one after the other. All of that happens before
// the location sets up what is in it, so what came with a piece is like what was there already.
class LocationGenerator : public engine::Component,
                          public IBeforeLocationInitializeCallbackReceiver {
 public:
  void OnBeforeLocationInitialize() override { Generate(); }
  void Generate();

  void SpawnPart(const engine::TemplateOf<LocationPart>& part);
  // None when there is none to choose.
  engine::TemplateOf<LocationPart> SelectPart() const;
  // A further layer for tiles, named and sorted like the source, and empty at first.
  engine::Tilemap& GetOrCreateTilemap(const engine::Tilemap& source);

  static void Describe(engine::Description<LocationGenerator>& d);

 private:
  void SpawnTerrain();
  void CopyTiles(const LocationPart& part, engine::Cell offset);
  void TakeContent(const LocationPart& part, engine::Vector2 offset);
  void PopulateSpawners();
  void TrySetStartPoint();

  int requiredCellLength = 100;  // before the last piece
  engine::Ref<engine::SceneObject> tilemapsGrid;
  // The first and the last piece may be missing.
  engine::TemplateOf<LocationPart> startPart;
  engine::TemplateOf<LocationPart> endPart;
  std::vector<engine::TemplateOf<LocationPart>> parts;
  // Who comes, in all pieces. None: whom the pieces name themselves.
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
