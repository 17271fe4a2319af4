/*
 * Measures, counts, copies and finds tiles in a tilemap. Most of this rests on the order in which
 * ForEachTile visits the cells: the searches for the start and the end keep no more than the last
 * fitting cell.
 */
#include "game/world/tiles/TilemapExtensions.h"

namespace game::TilemapExtensions {
namespace {

// Calls "visit" for all tiles, column by column from left to right, and in each column from bottom
// to top.
template <class Visit>
void ForEachTile(const engine::Tilemap& map, const Visit& visit) {
  const engine::CellRange& bounds = map.CellBounds();
  for (int x = bounds.min.x; x < bounds.max.x; ++x) {
    for (int y = bounds.min.y; y < bounds.max.y; ++y) {
      if (Tile tile = map.TileAt({x, y})) visit(engine::Cell{x, y}, tile);
    }
  }
}

}  // namespace

int SurfaceLength(const engine::Tilemap& map, engine::Cell start) {
  // If "start" has no tile, or has one above it, the result is 0.
  int x = start.x;
  while (HasTile(map, x, start.y) && UpperTileIsEmpty(map, x, start.y)) ++x;
  return x - start.x;
}

int GetTilesCount(const engine::Tilemap& map) {
  int count = 0;
  ForEachTile(map, [&count](engine::Cell, Tile) { ++count; });
  return count;
}

void CopyFrom(engine::Tilemap& map, const engine::Tilemap& source, engine::Cell offset) {
  // The tiles are collected before the first one is set. So a map can be copied onto itself
  // without shifted tiles being visited again.
  std::vector<std::pair<engine::Cell, Tile>> tiles;
  ForEachTile(source,
              [&](engine::Cell cell, Tile tile) { tiles.emplace_back(cell + offset, tile); });
  map.SetTiles(tiles);
}

engine::Cell GetStartCellPosition(const engine::Tilemap& map) {
  std::optional<engine::Cell> found;
  ForEachTile(map, [&found](engine::Cell cell, Tile) {
    // Only the first column with tiles can replace the cell, and its last tile is the highest.
    // Tiles at (2, 0), (2, 3) and (4, 7) give (2, 3).
    if (!found || found->x == cell.x) found = cell;
  });
  return found.value_or(engine::Cell{});
}

engine::Cell GetEndCellPosition(const engine::Tilemap& map) {
  engine::Cell found;
  ForEachTile(map, [&found](engine::Cell cell, Tile) { found = cell; });
  return found;
}

}  // namespace game::TilemapExtensions
