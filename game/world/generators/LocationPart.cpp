/*
 * Measures a piece by its ground tilemap alone, so platforms, background and objects don't affect
 * its ends or its length.
 */
#include "game/world/generators/LocationPart.h"

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/world/tiles/TilemapExtensions.h"

namespace game {

ENGINE_CLASS(LocationPart);

engine::Vector2 LocationPart::StartPosition() const {
  return TilemapExtensions::GetStartPosition(*groundTilemap);
}

engine::Vector2 LocationPart::EndPosition() const {
  return TilemapExtensions::GetEndPosition(*groundTilemap);
}

int LocationPart::GetCellLength() const {
  // The bounds are compressed first, so that empty cells at the edges don't count. Bounds from x =
  // -3 to x = 7 then give 10 columns. LocationGenerator relies on this number to advance, and
  // takes a piece that adds nothing as one without ground.
  groundTilemap->CompressBounds();
  const engine::CellRange& bounds = groundTilemap->CellBounds();
  return bounds.max.x - bounds.min.x;
}

void LocationPart::Describe(engine::Description<LocationPart>& d) {
  d.Field("type", &LocationPart::type)
      .Needed("groundTilemap", &LocationPart::groundTilemap)
      .Field("platformTilemap", &LocationPart::platformTilemap)
      .Field("backgroundTilemap", &LocationPart::backgroundTilemap)
      .Field("content", &LocationPart::content)
      .Field("spawnPoints", &LocationPart::spawnPoints)
      .Field("startPoint", &LocationPart::startPoint)
      .Field("endPoint", &LocationPart::endPoint);
}

}  // namespace game
