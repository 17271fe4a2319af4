/*
 * Builds a landscape by moving SpawnPosition from column 0 to Width. The terrain methods only
 * change its height and call SpawnTile, which fills one column and steps to the next. Generate
 * clears the old map first, and adds the start point and the decorations after the terrain,
 * because both are placed by reading the finished Ground tiles. GenerateCaves is a separate step
 * that works on whatever ground exists.
 */
#include "game/devtools/deprecated/MapGenerator.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Chance.h"
#include "game/world/tiles/TilemapExtensions.h"

namespace game {

ENGINE_CLASS(MapGenerator);

namespace {

// SpawnTile raises lower heights to this value, so the sides of a pit stop here however many steps
// they take.
constexpr int lowestGround = 5;

// Returns by how many cells a slope rises or falls from one column to the next: usually 1,
// sometimes 2.
int Step() {
  constexpr float steepShare = 0.3f;
  return engine::SharedRandom().Value() < steepShare ? 2 : 1;
}

}  // namespace

void MapGenerator::Generate() {
  Ground->ClearTiles();
  Platforms->ClearTiles();
  for (engine::SceneObject* child : DecorationsParent->Children()) child->Destroy();
  // The height may exceed the map here; the first SpawnTile brings it into range.
  SpawnPosition = {0, engine::SharedRandom().Range(lowestGround, 50)};
  while (SpawnPosition.x < Width) {
    // These two columns separate the pieces of terrain. They also make the loop end when
    // SpawnTerrain adds nothing, as with an empty TerrainStructs.
    SpawnTile();
    SpawnTile();
    SpawnTerrain();
  }
  PlaceStartPoint();
  GenerateDecorations();
  // Comes after all changes to the Ground tiles made here, so that the collider is updated from
  // the complete terrain.
  Ground->UpdateCollider();
}

// Picks a kind with a probability of its Chance divided by the total. With chances of 50, 30 and
// 20, a roll of 60 passes the first kind, becomes 10, and stops at the second. A kind with a
// chance of 0 is passed over, because the roll is at least 1.
void MapGenerator::SpawnTerrain() {
  int total = 0;
  for (const TerrainStruct& each : TerrainStructs) total += each.Chance;
  int roll = engine::SharedRandom().Range(1, total + 1);
  for (const TerrainStruct& each : TerrainStructs) {
    if (each.Chance < roll) {
      roll -= each.Chance;
      continue;
    }
    if (each.TerrainType == TerrainTypes::Plato) return GeneratePlato(each.Width);
    if (each.TerrainType == TerrainTypes::Cliff) return GenerateCliff(each.Width);
    return GeneratePit(each.Width);
  }
}

void MapGenerator::GeneratePlato(int length) {
  // Works in parts of three columns, so the length is rounded up: 7 gives 9 columns. The height
  // can change after each part.
  for (constexpr int part = 3; length > 0; length -= part) {
    for (int i = 0; i < part; ++i) SpawnTile();
    if (engine::SharedRandom().Value() > 0.5f) SpawnPosition.y += PlusMinus();
  }
}

void MapGenerator::GenerateCliff(int width) {
  // Chosen once for the whole cliff, so that it keeps rising or keeps falling. Rising from 10 with
  // steps of 1, 2 and 1 gives columns of 10, 11 and 13, and leaves 14 for the next piece.
  const int direction = PlusMinus();
  for (int i = 0; i < width; ++i) {
    SpawnTile();
    SpawnPosition.y += direction * Step();
  }
}

void MapGenerator::GeneratePit(int gap) {
  engine::Random& random = engine::SharedRandom();
  const float scale = random.Range(0.5f, 2.0f);
  const int steps = random.Range(2, 4);
  SpawnTile();
  for (int i = 0; i < steps; ++i) {
    SpawnPosition.y -= Step();
    SpawnTile();
  }
  // Scales the gap and cuts off the fraction: 3 at a scale of 0.5 becomes 1, and 4 at 1.5 becomes
  // 6. Only gaps of 3 or more get a bridge, at the height of the last column before the gap.
  gap = static_cast<int>(scale * static_cast<float>(gap));
  if (gap > 2) SpawnBridge(SpawnPosition, gap);
  SpawnPosition.x += gap;
  for (int i = 0; i < steps; ++i) {
    // The steps up are rolled anew, so the far side can end higher or lower than the near side
    // began.
    SpawnPosition.y += Step();
    SpawnTile();
  }
  SpawnTile();
}

// Fills a column with ground, from the current height down to row 1. Row 0 stays empty.
void MapGenerator::SpawnTile() {
  // Lets the terrain methods run past the right edge without checks of their own.
  if (SpawnPosition.x >= Width) return;
  // Stores the limited height back, so that the next piece continues from the real ground. With a
  // Height of 40, 45 becomes 39. If Height is very small, lowestGround wins.
  SpawnPosition.y = std::max(lowestGround, std::min(SpawnPosition.y, Height - 1));
  std::vector<std::pair<engine::Cell, engine::Ref<engine::Tile>>> column;
  for (int y = SpawnPosition.y; y > 0; --y)
    column.push_back({{SpawnPosition.x, y}, GetTileBase(y)});
  Ground->SetTiles(column);
  ++SpawnPosition.x;
}

// The first matching block wins where ranges overlap. A height that no block covers gives null,
// which leaves the cell empty.
engine::Ref<engine::Tile> MapGenerator::GetTileBase(int height) const {
  for (const TileBlock& block : TileBlocks) {
    if (block.SpawnMinHeight <= height && height <= block.SpawnMaxHeight) return block.TileBase;
  }
  return nullptr;
}

void MapGenerator::SpawnBridge(engine::Cell start, int length) {
  for (int i = 0; i < length; ++i) {
    // A length of 5 takes the parts 0, 1, 1, 1, 2. BridgeTiles needs all three entries, or at()
    // throws.
    const std::size_t part = i == 0 ? 0 : i < length - 1 ? 1 : 2;
    Platforms->SetTile(start + engine::Cell{i, 0}, BridgeTiles.at(part));
  }
}

void MapGenerator::PlaceStartPoint() {
  constexpr int column = 5;
  constexpr engine::Vector2 aboveGround{8, 24};
  for (int y = 0; y < Height; ++y) {
    if (!TilemapExtensions::HasTile(*Ground, column, y)) continue;
    // The loop goes on after a hit, so the highest tile of the column decides. Without any tile
    // there, StartPoint stays where it was.
    StartPoint->SetPosition(engine::Tilemap::CellToLocal({column, y}) + aboveGround);
  }
}

bool MapGenerator::IsSurface(engine::Cell cell) const {
  return TilemapExtensions::HasTile(*Ground, cell.x, cell.y) &&
         TilemapExtensions::UpperTileIsEmpty(*Ground, cell.x, cell.y);
}

std::optional<int> MapGenerator::FindStartingY(int x) const {
  for (int y = 0; y < Height; ++y) {
    if (IsSurface({x, y})) return y;
  }
  return std::nullopt;
}

void MapGenerator::GenerateDecorations() {
  std::vector<DecorationKind> kinds = KindsOf(Decorations);
  // GetDecorationForRow relies on this order, widest first.
  std::ranges::stable_sort(kinds, std::greater(), &DecorationKind::width);
  for (int x = 0; x < Width;) {
    const std::optional<int> y = FindStartingY(x);
    // A column without a surface counts as a run of 1, so that x moves on across gaps.
    const int run = y ? TilemapExtensions::SurfaceLength(*Ground, {x, *y}) : 1;
    if (y) SpawnDecorations(kinds, {x, *y}, run);
    x += run;
  }
}

void MapGenerator::SpawnDecorations(const std::vector<DecorationKind>& kinds, engine::Cell start,
                                    int run) {
  engine::SceneObject* last = nullptr;
  while (run > 0) {
    const DecorationKind* chosen = GetDecorationForRow(kinds, run);
    if (!chosen) {
      // Nothing else fits: move the last decoration to the middle of the remaining space.
      constexpr float halfCell = engine::Tilemap::cellSize / 2;
      // Half the width of the remaining cells. With widths of 4 and 2, a run of 7 can leave one
      // cell, which moves the decoration by half a cell.
      const engine::Vector2 spare{static_cast<float>(run) * halfCell, 0};
      if (last) last->SetPosition(last->Position() + spare);
      return;
    }
    if (Chance(DecorationFrequency)) {
      const engine::Vector2 place = Ground->CellToWorld(start + engine::Cell{0, 1});
      last = &chosen->decoration.CreateAt(place, DecorationsParent.Get()).Object();
    }
    // The width is used up even when the roll has placed nothing, which leaves a gap in the row.
    // Widths must be positive for the loop to end.
    run -= chosen->width;
    start.x += chosen->width;
  }
}

// Picks one of the five widest decorations that fit; null when none fits.
const DecorationKind* MapGenerator::GetDecorationForRow(const std::vector<DecorationKind>& kinds,
                                                        int run) {
  // Since kinds is sorted, everything from the first fit onwards fits too. For a run of 5 and
  // widths 6, 4, 4, 2, 1, 1, 1, the choice is among 4, 4, 2, 1, 1. The result points into kinds
  // and is valid only as long as that list.
  const auto first =
      std::ranges::find_if(kinds, [run](const auto& kind) { return kind.width <= run; });
  const int fitting = std::min(5, static_cast<int>(kinds.end() - first));
  return fitting > 0 ? &first[engine::SharedRandom().Range(0, fitting)] : nullptr;
}

void MapGenerator::GenerateCaves() {
  for (int x = 5; x < Width; ++x) {
    for (int y = lowestGround; y < Height; ++y) {
      if (!IsSurface({x, y}) || !Chance(CaveFrequency)) continue;
      TryMakeCave({x, y});
      // At most one cave starts in each column. Later columns already see the ground as this cave
      // has left it.
      break;
    }
  }
}

void MapGenerator::TryMakeCave(engine::Cell start) {
  std::vector<std::pair<engine::Cell, engine::Ref<engine::Tile>>> cleared;
  // Clears blocks of 3 by 3 cells up to the right edge. The centres are two columns apart, so
  // neighbouring blocks share a column while the height wanders.
  for (engine::Cell cell = start; cell.x < Width;
       cell = cell + engine::Cell{2, engine::SharedRandom().Range(-2, 2)}) {
    for (int y = -1; y <= 1; ++y) {
      for (int x = -1; x <= 1; ++x) cleared.push_back({cell + engine::Cell{x, y}, nullptr});
    }
  }
  Ground->SetTiles(cleared);
}

void MapGenerator::TerrainStruct::Describe(engine::Description<TerrainStruct>& d) {
  d.Field("TerrainType", &TerrainStruct::TerrainType)
      .Field("Chance", &TerrainStruct::Chance)
      .Field("Width", &TerrainStruct::Width);
}

void MapGenerator::TileBlock::Describe(engine::Description<TileBlock>& d) {
  d.Field("TileBase", &TileBlock::TileBase)
      .Field("SpawnMinHeight", &TileBlock::SpawnMinHeight)
      .Field("SpawnMaxHeight", &TileBlock::SpawnMaxHeight);
}

void MapGenerator::Describe(engine::Description<MapGenerator>& d) {
  d.Needed("Ground", &MapGenerator::Ground)
      .Needed("Platforms", &MapGenerator::Platforms)
      .Needed("DecorationsParent", &MapGenerator::DecorationsParent)
      .Needed("StartPoint", &MapGenerator::StartPoint)
      .Field("Width", &MapGenerator::Width)
      .Field("Height", &MapGenerator::Height)
      .Field("TerrainStructs", &MapGenerator::TerrainStructs)
      .Field("BridgeTiles", &MapGenerator::BridgeTiles)
      .Field("TileBlocks", &MapGenerator::TileBlocks)
      .Field("DecorationFrequency", &MapGenerator::DecorationFrequency)
      .Field("CaveFrequency", &MapGenerator::CaveFrequency)
      .Field("Decorations", &MapGenerator::Decorations)
      .Method("Generate", &MapGenerator::Generate)
      .Method("GenerateCaves", &MapGenerator::GenerateCaves);
}

}  // namespace game
