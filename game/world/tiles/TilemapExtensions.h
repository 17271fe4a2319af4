// Functions for tilemaps that the game and its developer tools share.
#pragma once

#include <functional>

#include "engine/graphics/tiles/Tilemap.h"

namespace game::TilemapExtensions {

using Tile = engine::Ref<engine::Tile>;

inline bool HasTile(const engine::Tilemap& map, int x, int y) { return bool(map.TileAt({x, y})); }
inline bool UpperTileIsEmpty(const engine::Tilemap& map, int x, int y) {
  return !HasTile(map, x, y + 1);
}
// Returns the number of cells, from "start" to the right, that have a tile and no tile above it.
int SurfaceLength(const engine::Tilemap& map, engine::Cell start);
// The tile at a position in the world. Null if there is none.
inline Tile GetTileWorldPosition(const engine::Tilemap& map, engine::Vector2 position) {
  return map.TileAt(map.WorldToCell(position));
}
int GetTilesCount(const engine::Tilemap& map);
// Copies all tiles of the source, shifted by this many cells.
void CopyFrom(engine::Tilemap& map, const engine::Tilemap& source, engine::Cell offset);

// Return the cell of the highest tile in the leftmost column and in the rightmost column. Both
// return (0, 0) if the map is empty.
engine::Cell GetStartCellPosition(const engine::Tilemap& map);
engine::Cell GetEndCellPosition(const engine::Tilemap& map);
inline engine::Vector2 GetStartPosition(const engine::Tilemap& map) {
  return map.CellToWorld(GetStartCellPosition(map));
}
inline engine::Vector2 GetEndPosition(const engine::Tilemap& map) {
  return map.CellToWorld(GetEndCellPosition(map));
}

}  // namespace game::TilemapExtensions
