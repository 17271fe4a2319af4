/*
 * Builds a strip of ground from random terrains and places random decorations on it. Generate runs
 * the whole path: it clears the old result, makes a line of surface positions, turns it into
 * columns of tiles, and reads the flat rows back from the tilemap to fill them. Because the rows
 * come from the tilemap and not from the line, the tiles must be set before GetRows is called.
 */
#include "game/world/deprecated/GeneratorV2.h"

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/collections/Lists.h"
#include "game/world/scenery/Decorations.h"
#include "game/world/tiles/TilemapExtensions.h"

namespace game {

ENGINE_CLASS(GeneratorV2);

void GeneratorV2::Generate() {
  Clear();
  SpawnTiles(MakeLine());
  rows = GetRows();
  SpawnDecorations(rows);
}

void GeneratorV2::Clear() {
  ground->ClearTiles();
  // GetRows scans the bounds of the tilemap, so they shouldn't keep the extent of the previous
  // ground.
  ground->CompressBounds();
  for (engine::SceneObject* child : decorParent->Children()) child->Destroy();
}

TilesData GeneratorV2::MakeLine() const {
  std::vector<Weightable<engine::Ref<Terrain>>> choices;
  for (const auto& each : terrains) choices.push_back({each->Weight(), each});
  TilesData line;
  // The length is checked only before a terrain is added, so the line can become longer than
  // desired. If a round adds 6 positions and 10 are wanted, the line ends with 12.
  while (line.Length() < desiredLength) {
    line.AddTile();
    ChooseElement(choices)->FillTilesData(line);
    line.AddTile();
  }
  return line;
}

void GeneratorV2::SpawnTiles(const TilesData& line) {
  constexpr int depth = 20;
  std::vector<std::pair<engine::Cell, engine::Ref<engine::Tile>>> tiles;
  for (const engine::Cell top : line.Positions()) {
    const engine::Ref<engine::Tile>& tile = GetRandomElement(tileBases);
    // Both ends count, so a column has 21 tiles: with its top at y = 3 it reaches down to y = -17.
    // The whole column uses one tile.
    for (int below = 0; below <= depth; ++below) tiles.push_back({{top.x, top.y - below}, tile});
  }
  ground->SetTiles(tiles);
}

std::vector<Row> GeneratorV2::GetRows() const {
  const engine::CellRange& bounds = ground->CellBounds();
  const auto highestRow = [&](int x) -> std::optional<Row> {
    // max is exclusive, so the search starts one below it. It goes downwards, and the first hit is
    // the highest row.
    for (int y = bounds.max.y - 1; y >= bounds.min.y; --y) {
      if (auto row = CheckRow(x, y)) return row;
    }
    return std::nullopt;
  };
  std::vector<Row> found;
  for (int x = bounds.min.x; x < bounds.max.x;) {
    const std::optional<Row> row = highestRow(x);
    if (row) found.push_back(*row);
    // Jumps over the columns that the row covers: a row of length 3 at x = 4 continues at x = 7.
    // Without a row, only one column is skipped.
    x += row ? row->Length : 1;
  }
  return found;
}

std::optional<Row> GeneratorV2::CheckRow(int x, int y) const {
  const int length = TilemapExtensions::SurfaceLength(*ground, {x, y});
  // A surface of a single cell is no row, so it gets no decorations.
  return length > 1 ? std::optional(Row{{x, y}, length}) : std::nullopt;
}

void GeneratorV2::SpawnDecorations(const std::vector<Row>& rowsToFill) {
  const std::vector<DecorationKind> kinds = KindsOf(decorations);
  for (const Row& row : rowsToFill) FillRow(row, kinds);
}

void GeneratorV2::FillRow(const Row& row, const std::vector<DecorationKind>& kinds) {
  // Decorations stand in the cell above the surface.
  engine::Cell cursor = row.StartPosition + engine::Cell{0, 1};
  for (int left = row.Length; left > 0;) {
    std::vector<DecorationKind> fitting;
    // Only kinds that fit into the remaining cells take part. With 5 cells left and widths 2 and
    // 4, choosing 4 leaves 1 cell; nothing fits there, and it stays bare. Widths must be positive,
    // or the remainder would never shrink.
    std::ranges::copy_if(kinds, std::back_inserter(fitting),
                         [left](const auto& kind) { return kind.width <= left; });
    if (fitting.empty()) return;
    const DecorationKind& chosen = GetRandomElement(fitting);
    SpawnDecoration(chosen.decoration, cursor);
    cursor.x += chosen.width;
    left -= chosen.width;
  }
}

void GeneratorV2::SpawnDecoration(const engine::TemplateOf<Decoration>& decoration,
                                  engine::Cell cell) {
  decoration.CreateAt(engine::Tilemap::CellToLocal(cell), decorParent.Get());
}

void GeneratorV2::Describe(engine::Description<GeneratorV2>& d) {
  d.Field("desiredLength", &GeneratorV2::desiredLength)
      .Needed("tileBases", &GeneratorV2::tileBases)
      .Needed("ground", &GeneratorV2::ground)
      .Needed("decorParent", &GeneratorV2::decorParent)
      .Needed("terrains", &GeneratorV2::terrains)
      .Field("decorations", &GeneratorV2::decorations)
      .Method("Generate", &GeneratorV2::Generate)
      .Method("Clear", &GeneratorV2::Clear);
}

}  // namespace game
