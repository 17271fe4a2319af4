// Questions and changes that tools and places share.
#pragma once

#include <functional>

#include "engine/graphics/tiles/Tilemap.h"

namespace game::TilemapExtensions {

using Tile = engine::Ref<engine::Tile>;

inline bool HasTile(const engine::Tilemap& map, int x, int y) { return bool(map.TileAt({x, y})); }
inline bool UpperTileIsEmpty(const engine::Tilemap& map, int x, int y) {
  return !HasTile(map, x, y + 1);
}
// How many cells from here to the right one can stand on, side by side.
int SurfaceLength(const engine::Tilemap& map, engine::Cell start);
// None where there is nothing.
inline Tile GetTileWorldPosition(const engine::Tilemap& map, engine::Vector2 position) {
  return map.TileAt(map.WorldToCell(position));
}
int GetTilesCount(const engine::Tilemap& map);
// Everything that lies in the source, so many cells away.
void CopyFrom(engine::Tilemap& map, const engine::Tilemap& source, engine::Cell offset);

// The highest tile of the first column that has any, from the left and from the right; (0, 0) of an
// empty map.
engine::Cell GetStartCellPosition(const engine::Tilemap& map);
engine::Cell GetEndCellPosition(const engine::Tilemap& map);
inline engine::Vector2 GetStartPosition(const engine::Tilemap& map) {
  return map.CellToWorld(GetStartCellPosition(map));
}
inline engine::Vector2 GetEndPosition(const engine::Tilemap& map) {
  return map.CellToWorld(GetEndCellPosition(map));
}

}  // namespace game::TilemapExtensions
