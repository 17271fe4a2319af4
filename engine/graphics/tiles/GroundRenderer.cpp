/*
 * Paints the solid cells of a tilemap as earth, as turf or as the cover of a cave. GroundCells
 * copies the cells from the map and measures how far each lies from the air; the renderers turn
 * this into sprites and shading. Paint first brings the cells up to date, then compares the
 * current View with the last one. Only if they differ does it call PaintCells to fill the picture
 * anew; otherwise it adds the stored one again. PlatformTile stands apart: it picks its sprite
 * when the tilemap fills a cell.
 */
#include "engine/graphics/tiles/GroundRenderer.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/GroundCollider.h"

namespace engine {

ENGINE_CLASS(GroundRenderer);
ENGINE_CLASS(TurfRenderer);
ENGINE_CLASS(PlatformTile);
ENGINE_CLASS(GroundCover);

namespace {

constexpr int beyond = 40;  // for how many cells endless ground goes on beside and below the map
constexpr int deepest = 4;  // distance from the air at which the ground is darkest, in cells

// The % operator keeps the sign of the value, so count is added before the second %. With a count
// of 6, the value -1 gives (-1 + 6) % 6 = 5, which continues the pattern to the left of 0.
int Wrap(int value, int count) { return (value % count + count) % count; }

// The part of the ground texture that the cell shows. The texture repeats every 6 × 4 cells. Its
// parts are numbered row by row, from the upper left.
std::string Part(Cell cell) { return std::to_string(Wrap(cell.x, 6) + 6 * Wrap(-cell.y, 4)); }

}  // namespace

void GroundCells::Follow(const Tilemap& map, bool isEndless) {
  if (version == map.Version()) return;
  version = map.Version();
  const CellRange& bounds = map.CellBounds();
  min = {bounds.min.x - beyond, bounds.min.y - beyond};
  width = bounds.max.x + beyond - min.x;
  // No rows are added above the map, since there is only air. A map of 10 × 5 cells gives a grid
  // of 90 × 45.
  height = bounds.max.y - min.y;
  cells.assign(static_cast<std::size_t>(width) * static_cast<std::size_t>(height), {});
  // All cells stay air if the map is empty. Going on would give std::clamp an upper limit below
  // its lower one, which is undefined.
  if (bounds.min == bounds.max) return;

  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) {
      Cell cell{min.x + x, min.y + y};
      // A cell beside or below the map takes the nearest cell at the map's edge. If the map begins
      // at (0, 0), the cell (-7, -3) looks at (0, 0).
      Cell nearest{std::clamp(cell.x, bounds.min.x, bounds.max.x - 1),
                   std::max(cell.y, bounds.min.y)};
      bool inside = nearest == cell;
      auto shape = inside || isEndless ? map.ShapeAt(nearest) : std::nullopt;
      // Repeated cells are full even if the cell at the edge is a slope, so the ground goes on
      // level and not as a row of slopes.
      cells[IndexOf(x, y)] = {shape.has_value(), shape.has_value(),
                              inside && shape ? *shape : CellShape::Full};
    }
  }
  MeasureDepths();
}

void GroundCells::MeasureDepths() {
  // Solid cells start at the limit. The passes below only lower it, so a cell without air nearby
  // keeps 4.
  for (Content& each : cells) each.depth = each.solid ? deepest : 0;
  // Compute each cell's distance to the nearest air from the distances of its neighbours. This
  // takes two passes: from the lower left to the upper right, then back.
  auto spread = [&](int x, int y, int direction) {
    Content& cell = cells[IndexOf(x, y)];
    // The cells above the map are air.
    if (y == height - 1) cell.depth = std::min<std::uint8_t>(cell.depth, 1);
    // On the way forth, these are the left, lower left, lower and lower right neighbours; on the
    // way back, the opposite four. So each pass reads cells that it has already visited. A
    // diagonal step counts as 1, too. Below a wide, level surface the rows get the depths 1, 2, 3,
    // 4, 4 and so on.
    for (auto [dx, dy] : {std::pair{-1, 0}, {-1, -1}, {0, -1}, {1, -1}}) {
      int besideX = x + dx * direction;
      int besideY = y + dy * direction;
      // Neighbours outside of the grid are skipped and not taken for air, so endless ground
      // doesn't become lighter at the ends of the grid.
      if (besideX < 0 || besideX >= width || besideY < 0 || besideY >= height) continue;
      cell.depth = std::min<std::uint8_t>(
          cell.depth, static_cast<std::uint8_t>(cells[IndexOf(besideX, besideY)].depth + 1));
    }
  };
  for (int y = 0; y < height; ++y) {
    for (int x = 0; x < width; ++x) spread(x, y, 1);
  }
  for (int y = height; y-- > 0;) {
    for (int x = width; x-- > 0;) spread(x, y, -1);
  }
}

void GroundCells::Cover(std::span<const Cell> open) {
  const GroundCells before = *this;
  for (Content& each : cells) each.painted = false;
  for (Cell cell : open) {
    // Open cells outside of the grid are ignored.
    if (Content* own = Find(cell)) *own = {.solid = true};
  }
  MeasureDepths();
  // Depth depends on air at most 4 cells away, and LooksAsIn also compares the direct neighbours.
  // So 5 cells around an open cell are enough to reach all cells that may look different.
  constexpr int around = deepest + 1;
  for (Cell cell : open) {
    for (int y = -around; y <= around; ++y) {
      for (int x = -around; x <= around; ++x) {
        const Cell near = cell + Cell{x, y};
        // Don't paint cells that have air above them. Otherwise the cover of a cave would hide the
        // turf on these cells, and the feet of the characters who stand there.
        if (!IsSolid(near) || !IsSolid(near + Cell{0, 1})) continue;
        if (Content* own = Find(near)) own->painted = !LooksAsIn(before, near);
      }
    }
  }
}

// Compares the eight neighbours as well, because Row, DepthAt and the edges in PaintCells read
// them. A cell can need new paint although its own content is unchanged.
bool GroundCells::LooksAsIn(const GroundCells& others, Cell cell) const {
  for (int y = -1; y <= 1; ++y) {
    for (int x = -1; x <= 1; ++x) {
      const Content& own = At(cell + Cell{x, y});
      const Content& other = others.At(cell + Cell{x, y});
      if (own.solid != other.solid || own.depth != other.depth) return false;
    }
  }
  return true;
}

std::size_t GroundCells::IndexOf(int x, int y) const {
  return static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
         static_cast<std::size_t>(x);
}

GroundCells::Content* GroundCells::Find(Cell cell) {
  const int x = cell.x - min.x, y = cell.y - min.y;
  if (x < 0 || x >= width || y < 0 || y >= height) return nullptr;
  return &cells[IndexOf(x, y)];
}

// Beside and below the grid, the cells at its edge are repeated; above it, there is air. So the
// neighbours of a cell at the edge can be asked for without a check.
const GroundCells::Content& GroundCells::At(Cell cell) const {
  static const Content air;
  int x = std::clamp(cell.x - min.x, 0, width - 1);
  int y = std::max(cell.y - min.y, 0);
  if (y >= height || width == 0) return air;
  return cells[IndexOf(x, y)];
}

// A corner is free only if both the cell beside it and the one diagonally above are air. A lone
// full cell gives 1 + 2 = 3; one with a solid cell above gives 0.
int GroundCells::Row(Cell cell) const {
  if (!IsFull(cell)) return static_cast<int>(At(cell).shape) + 3;
  if (IsSolid(cell + Cell{0, 1})) return 0;
  bool left = !IsSolid(cell + Cell{-1, 0}) && !IsSolid(cell + Cell{-1, 1});
  bool right = !IsSolid(cell + Cell{1, 0}) && !IsSolid(cell + Cell{1, 1});
  return static_cast<int>(left) + 2 * static_cast<int>(right);
}

// Takes the least depth of the four cells that meet at the corner. Cells that share a corner thus
// get the same value there, which keeps the shading free of seams.
int GroundCells::DepthAt(Cell corner) const {
  return std::min({At(corner).depth, At(corner + Cell{-1, 0}).depth, At(corner + Cell{0, -1}).depth,
                   At(corner + Cell{-1, -1}).depth});
}

bool GroundCells::IsFull(Cell cell) const { return At(cell).shape == CellShape::Full; }

// The two halves of a gentle slope meet at 0.5: Up26Low rises from 0 to 0.5, Up26High from 0.5 to
// 1. A board counts as full height on both sides.
std::pair<float, float> GroundCells::Heights(Cell cell) const {
  switch (At(cell).shape) {
    case CellShape::Full:
    case CellShape::Board:
      break;
    case CellShape::Up45:
      return {0, 1};
    case CellShape::Down45:
      return {1, 0};
    case CellShape::Up26Low:
      return {0, 0.5f};
    case CellShape::Up26High:
      return {0.5f, 1};
    case CellShape::Down26High:
      return {1, 0.5f};
    case CellShape::Down26Low:
      return {0.5f, 0};
  }
  return {1, 1};
}

void GroundRenderer::Describe(Description<GroundRenderer>& description) {
  description.Base<Renderer>()
      .Field("look", &GroundRenderer::look)
      .Field("endless", &GroundRenderer::endless);
}

void TurfRenderer::Describe(Description<TurfRenderer>& description) {
  description.Base<GroundRenderer>();
}

Rect GroundRenderer::WorldBounds() const {
  auto* map = Object().Get<Tilemap>();
  if (!map) return {};
  Rect bounds = map->LocalBounds();
  constexpr float more = beyond * Tilemap::cellSize;
  return DrawnTransform().Bounds(
      {bounds.min - Vector2{more, more}, bounds.max + Vector2{more, Tilemap::cellSize}});
}

void GroundRenderer::ChangeLookAt(int column, Ref<SpriteSeries> otherLook) {
  changes[column] = otherLook;
  // The View doesn't contain the changes. Resetting it makes the next Paint build the picture
  // anew.
  painted = {};
}

const GroundCells& GroundRenderer::CellsOf(const Tilemap& map) const {
  cells.Follow(map, endless);
  return cells;
}

void GroundRenderer::Paint(DrawList& list) const {
  const GroundRenderer& ground = Ground();
  auto* map = ground.Object().Get<Tilemap>();
  const Camera* camera = Camera::Main();
  if (!map || !camera || !ground.look) return;
  CellsOf(*map);
  // The largest area that is painted, in world units. If the player makes the window very wide and
  // flat, the camera shows thousands of cells, and painting them all would stall the game.
  constexpr Vector2 largestView{1600, 1200};
  Rect view = camera->View();
  view = Rect::FromCenter(view.Center(), {std::min(view.Size().x, largestView.x),
                                          std::min(view.Size().y, largestView.y)});
  // Include some cells beside the view, since sprites are larger than their cells.
  const CellRange range{map->WorldToCell(view.min) + Cell{-2, -2},
                        map->WorldToCell(view.max) + Cell{3, 3}};
  const View seen{range, map->Version(), ground.DrawnTransform(), ground.look, Material(), Tint()};
  if (!(seen == painted)) {
    // This must come before PaintCells, which reads the range, the place and the tint from
    // "painted".
    painted = seen;
    picture.Clear();
    PaintCells(picture);
  }
  list.Add(picture);
}

template <class Visit>
void GroundRenderer::ForCellsInView(Visit visit) const {
  for (int y = painted.range.min.y; y < painted.range.max.y; ++y) {
    for (int x = painted.range.min.x; x < painted.range.max.x; ++x) {
      if (cells.IsPainted({x, y})) visit(Cell{x, y});
    }
  }
}

// upper_bound finds the first change beyond the column, so the one before it applies. With changes
// at 10 and 50, column 9 has the usual look, 10 to 49 the first change, and 50 the second. The
// looks in "changes" must not be null.
const SpriteSeries& GroundRenderer::LookAt(int column) const {
  auto next = changes.upper_bound(column);
  return next == changes.begin() ? *look : *std::prev(next)->second;
}

void GroundRenderer::PaintPart(DrawList& list, const std::string& name, Cell cell,
                               bool mirrored) const {
  Ref<Sprite> sprite = Ground().LookAt(cell.x).Find(name);
  // A look may lack a part; then nothing is painted for it.
  if (!sprite) return;
  Transform2D place = painted.place;
  // A mirrored sprite extends to the left of its origin, so it starts at the lower right corner to
  // cover the same cell.
  place.origin = place.Point(Tilemap::CellToLocal(mirrored ? cell + Cell{1, 0} : cell));
  if (mirrored) place.x = -place.x;
  PaintSprite(list, sprite, SpriteFit::Simple, sprite->Bounds(), place, painted.tint, Material());
}

// Works in three rounds over all cells, so that the shade lies over the earth sprites, even where
// they overlap other cells, and the stones at the edges come on top, undarkened.
void GroundRenderer::PaintCells(DrawList& list) const {
  ForCellsInView([&](Cell cell) {
    PaintPart(list, "earth_" + std::to_string(cells.Row(cell)) + "_" + Part(cell), cell);
  });
  // Darken the earth towards the inside. The shade changes smoothly from corner to corner.
  static constexpr Color shade = Color::Hex(0x0a070c);
  static constexpr float strengths[deepest + 1] = {0, 0.10f, 0.30f, 0.46f, 0.56f};
  const Transform2D& place = painted.place;
  ForCellsInView([&](Cell cell) {
    auto [left, right] = cells.Heights(cell);
    Vertex corners[4];
    auto set = [&](Vertex& vertex, int x, float height) {
      float below = strengths[cells.DepthAt(cell + Cell{x, 0})];
      float above = strengths[cells.DepthAt(cell + Cell{x, 1})];
      vertex.position = place.Point(Tilemap::CellToLocal(cell + Cell{x, 0}) +
                                    Vector2{0, height * Tilemap::cellSize});
      // On a slope, the upper vertex lies between two corners of the cell, so its shade does, too.
      // At height 0.5 between depths 2 and 1, it is halfway between 0.30 and 0.10: 0.20. The
      // tint's alpha lets the shade fade along with the sprites.
      vertex.SetColor(shade.WithAlpha(std::lerp(below, above, height) * painted.tint.a));
    };
    set(corners[0], 0, 0);
    set(corners[1], 1, 0);
    set(corners[2], 1, right);
    set(corners[3], 0, left);
    list.AddQuad(nullptr, Material(), corners);
  });
  ForCellsInView([&](Cell cell) {
    auto isAir = [&](int x, int y) { return !cells.IsSolid(cell + Cell{x, y}); };
    std::string part = Part(cell);
    auto [left, right] = cells.Heights(cell);
    const char* top = isAir(0, 1) ? "top_" : "";
    // Only a side of full height gets stones. The low side of a slope has no wall to put them on.
    if (isAir(-1, 0) && left == 1) PaintPart(list, "left_" + (top + part), cell);
    if (isAir(1, 0) && right == 1) PaintPart(list, "right_" + (top + part), cell);
    if (!isAir(0, -1)) return;
    PaintPart(list, "under_" + part, cell);
    // With a solid cell diagonally below, the edge goes on there, so this is no outer corner.
    if (isAir(-1, 0) && isAir(-1, -1)) PaintPart(list, "corner_left_" + part, cell);
    if (isAir(1, 0) && isAir(1, -1)) PaintPart(list, "corner_right_" + part, cell);
  });
}

void TurfRenderer::PaintCells(DrawList& list) const {
  auto isFree = [this](Cell cell) { return !cells.IsSolid(cell + Cell{0, 1}); };
  // The ends are added in a second round, so that the turf of a neighbouring cell can't cover
  // them.
  ForCellsInView([&](Cell cell) {
    if (!isFree(cell)) return;
    int column = Wrap(cell.x, 8);
    PaintPart(list, "top_" + std::to_string(cells.Row(cell)) + "_" + std::to_string(column), cell);
  });
  ForCellsInView([&](Cell cell) {
    // For slopes, Row returns a shape number, whose bits say nothing about corners: 5 would
    // wrongly pass the test for 1.
    if (!isFree(cell) || !cells.IsFull(cell)) return;
    int corners = cells.Row(cell);
    if (corners & 1) PaintPart(list, "top_end", cell);
    if (corners & 2) PaintPart(list, "top_end", cell, true);
  });
}

PlatformTile::PlatformTile() { shape = CellShape::Board; }

void PlatformTile::Describe(Description<PlatformTile>& description) {
  description.Base<Tile>().Field("look", &PlatformTile::look);
}

void PlatformTile::Fill(const Tilemap& map, Cell cell, TileData& data) const {
  data.shape = shape;
  if (!look) return;
  // Only the very same tile continues a plank; another kind of tile ends it. A plank of a single
  // cell shows the left end, since that is tested first.
  bool goesOnLeft = map.TileAt(cell + Cell{-1, 0}) == this;
  bool goesOnRight = map.TileAt(cell + Cell{1, 0}) == this;
  const char* part = !goesOnLeft ? "left_" : !goesOnRight ? "right_" : "middle_";
  data.sprite = look->Find(part + std::to_string(Wrap(cell.x, 6)));
}

void GroundCover::Describe(Description<GroundCover>& description) {
  description.Base<GroundRenderer>();
}

void GroundCover::Start() {
  // Climbs from the parent upwards and stops after the first level with a match. Other covers are
  // skipped, as they are GroundRenderers, too, and so is this one. If several children of a level
  // match, the last one is taken.
  for (auto* above = Object().Parent(); above && !ground; above = above->Parent()) {
    for (const SceneObject* each : above->Children()) {
      auto* found = each->Get<GroundRenderer>();
      if (found && !dynamic_cast<GroundCover*>(found)) ground = found;
    }
  }
}

Rect GroundCover::WorldBounds() const {
  // As far as Cover may mark cells for painting around an open one.
  constexpr float more = (deepest + 1) * Tilemap::cellSize;
  const Rect hidden = RequireComponent<Tilemap>(*this).WorldBounds();
  return {hidden.min - Vector2{more, more}, hidden.max + Vector2{more, more}};
}

void GroundCover::Paint(DrawList& list) const {
  // Ground() dereferences "ground", so nothing may be painted without it.
  if (ground && Tint().a > 0) GroundRenderer::Paint(list);
}

const GroundCells& GroundCover::CellsOf(const Tilemap& map) const {
  if (version == map.Version()) return cells;
  version = map.Version();
  // This is a copy, so covering the cave leaves the cells of the ground's own renderer as they
  // are.
  cells = ground->CellsOf(map);
  const auto& hidden = RequireComponent<Tilemap>(*this);
  std::vector<Cell> open;
  for (int y = hidden.CellBounds().min.y; y < hidden.CellBounds().max.y; ++y) {
    for (int x = hidden.CellBounds().min.x; x < hidden.CellBounds().max.x; ++x) {
      // The two tilemaps may have different origins, so the cell goes through world space. Its
      // centre is used because a corner lies on the border of four cells, where rounding could
      // pick the wrong one.
      if (hidden.TileAt({x, y})) open.push_back(map.WorldToCell(hidden.CellCenterToWorld({x, y})));
    }
  }
  cells.Cover(open);
  return cells;
}

// The tint is part of the View, so each step of a fade builds the picture anew.
Color GroundCover::Tint() const { return RequireComponent<Tilemap>(*this).color; }

}  // namespace engine
