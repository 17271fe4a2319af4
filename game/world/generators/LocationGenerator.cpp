/*
 * Extends the ground of a location with prefabricated pieces until it reaches the required length.
 * For each piece, an inactive copy is created, its tiles are copied into the location's tilemaps,
 * its objects are moved over by the same offset, and what remains is destroyed. currentCellLength
 * carries the progress from piece to piece and decides when the random choice ends. Only when all
 * pieces are in place are the monsters assigned and the start point looked up.
 */
#include "game/world/generators/LocationGenerator.h"

#include "engine/content/Assets.h"
#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/foundation/collections/Lists.h"
#include "game/world/locations/Location.h"
#include "game/world/maps/MapCaller.h"
#include "game/world/spawners/SpawnPointsHolder.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "game/world/tiles/TilemapExtensions.h"

namespace game {

ENGINE_CLASS(LocationGenerator);

namespace {

// Sets the position first: SetParent wakes the object, and its components should find it at its
// final position.
void Move(engine::SceneObject& thing, engine::SceneObject& to, engine::Vector2 offset) {
  thing.SetLocalPosition(thing.LocalPosition() + offset);
  thing.SetParent(&to, engine::Keep::LocalPlace);
}

}  // namespace

// The order matters: the last two steps search the children of this object, and the content of the
// pieces is only there after SpawnTerrain.
void LocationGenerator::Generate() {
  SpawnTerrain();
  PopulateSpawners();
  TrySetStartPoint();
}

void LocationGenerator::SpawnTerrain() {
  if (startPart) SpawnPart(startPart);
  // The first piece counts towards the length, and the last random piece may exceed it: with 100
  // required and pieces of 30 cells, four pieces make 120.
  while (currentCellLength < requiredCellLength) {
    const engine::TemplateOf<LocationPart> part = SelectPart();
    const int before = currentCellLength;
    if (part) SpawnPart(part);
    // A piece that adds no length would keep this loop running forever, so the generator logs the
    // reason and stops choosing. The last piece is still placed after that.
    if (currentCellLength > before) continue;
    engine::LogError("\"" + Object().name + "\" can't make the location long enough: " +
                     (part ? "the piece \"" + part.Get()->key + "\" has no ground"
                           : "there are no pieces to choose from"));
    break;
  }
  if (endPart) SpawnPart(endPart);
  // Update the colliders at once: objects that wake in the next frame may search for the ground
  // below them.
  groundTilemap->UpdateCollider();
  if (platformTilemap) platformTilemap->UpdateCollider();
}

engine::TemplateOf<LocationPart> LocationGenerator::SelectPart() const {
  return parts.empty() ? engine::TemplateOf<LocationPart>() : GetRandomElement(parts);
}

void LocationGenerator::SpawnPart(const engine::TemplateOf<LocationPart>& part) {
  // Create the piece inactive. This function destroys all objects that it doesn't move into the
  // location, and these must never wake.
  engine::SceneObject& whole = part.Get()->CreateAsleep();
  const auto& made = whole.GetRequired<LocationPart>();
  // Read the end before CopyTiles, which extends this same ground.
  const engine::Cell end = TilemapExtensions::GetEndCellPosition(*groundTilemap);
  const engine::Cell start = TilemapExtensions::GetStartCellPosition(made.GroundTilemap());
  // Puts the first ground cell of the piece directly to the right of the end, at the same height.
  // With the end at (49, 3) and the start at (0, 1), the offset is (50, 2), and the start lands on
  // (50, 3).
  const engine::Cell offset{end.x - start.x + 1, end.y - start.y};
  CopyTiles(made, offset);
  if (engine::SceneObject* content = made.Content()) {
    content->Hold(World().Get<engine::Assets>().Prepare(*part.Get()));
  }
  TakeContent(made, engine::Tilemap::CellToLocal(offset));
  // The piece must be measured before Destroy, because made belongs to whole.
  currentCellLength += made.GetCellLength();
  whole.Destroy();
}

void LocationGenerator::CopyTiles(const LocationPart& part, engine::Cell offset) {
  // A layer is skipped if either the location or the piece lacks it.
  const auto copy = [offset](const engine::Ref<engine::Tilemap>& to, const engine::Tilemap* from) {
    if (to && from) TilemapExtensions::CopyFrom(*to, *from, offset);
  };
  copy(groundTilemap, &part.GroundTilemap());
  copy(platformTilemap, part.PlatformTilemap());
  copy(backgroundTilemap, part.BackgroundTilemap());
}

void LocationGenerator::TakeContent(const LocationPart& part, engine::Vector2 offset) {
  // The content becomes a child of this object, which is how PopulateSpawners and TrySetStartPoint
  // can find it.
  if (part.Content()) Move(*part.Content(), Object(), offset);
  // Without a place to move them to, the spawn points stay in the piece and are destroyed with it.
  if (!part.SpawnPoints() || !spawnPoints) return;
  auto* holder = spawnPoints->Get<SpawnPointsHolder>();
  const auto points = part.SpawnPoints()->Children();
  // Iterates over a copy of the list, because Move gives each point a new parent and so changes
  // the children of the old one.
  for (engine::SceneObject* point : std::vector(points.begin(), points.end())) {
    Move(*point, *spawnPoints, offset);
    if (holder) holder->Add(*point);
  }
}

void LocationGenerator::PopulateSpawners() {
  if (enemyStructs.empty()) return;
  // This reaches every such spawner below this object, whether or not it came from a piece.
  for (auto* spawner : Object().GetAllInChildren<VisualZoneEnemySpawner>()) {
    spawner->SetEnemyStructs(enemyStructs);
  }
}

void LocationGenerator::TrySetStartPoint() {
  // Without a MapCaller among the children, the start point of the location is left as it is.
  if (auto* map = Object().GetInChildren<MapCaller>()) location->SetStartPoint(map->Object());
}

engine::Tilemap& LocationGenerator::GetOrCreateTilemap(const engine::Tilemap& source) {
  const std::string& name = source.Object().name;
  // Layers are matched by name alone, so sources that share a name also share the color and
  // sorting of the first one. Entries whose tilemap no longer exists are passed over.
  for (const auto& known : tilemaps) {
    if (known && known->Object().name == name) return *known;
  }
  engine::SceneObject& layer = Object().Scene().Create(name);
  layer.SetParent(tilemapsGrid.Get(), engine::Keep::LocalPlace);
  auto& made = layer.Add<engine::Tilemap>([&source](engine::Tilemap& map) {
    map.color = source.color;
    map.SetSortingLayer(source.SortingLayer());
    map.SetSortingOrder(source.SortingOrder());
    map.SetMaterial(source.Material());
  });
  tilemaps.push_back(&made);
  return made;
}

void LocationGenerator::Describe(engine::Description<LocationGenerator>& d) {
  d.Field("requiredCellLength", &LocationGenerator::requiredCellLength)
      .Field("tilemapsGrid", &LocationGenerator::tilemapsGrid)
      .Deferred("startPart", &LocationGenerator::startPart)
      .Deferred("endPart", &LocationGenerator::endPart)
      .Deferred("parts", &LocationGenerator::parts)
      .Deferred("enemyStructs", &LocationGenerator::enemyStructs)
      .Needed("groundTilemap", &LocationGenerator::groundTilemap)
      .Field("platformTilemap", &LocationGenerator::platformTilemap)
      .Field("backgroundTilemap", &LocationGenerator::backgroundTilemap)
      .Field("spawnPoints", &LocationGenerator::spawnPoints)
      .Needed("location", &LocationGenerator::location);
}

}  // namespace game
