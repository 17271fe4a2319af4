/*
 * Keeps the tiles of a map by cell, paints those in view and passes the solid ones to the
 * GroundCollider. Tiles come in through SetTiles, which stores them all before it lets the
 * affected tiles choose their sprites and shapes in Fill. Until Awake, tiles are only stored;
 * Awake then fills them all. Each change raises "version", by which UpdateCollider and the ground
 * renderers notice that their copies are out of date.
 */
#include "engine/graphics/tiles/Tilemap.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/GroundCollider.h"

namespace engine {

// The collider gets cell numbers, not positions, so both must measure cells alike.
static_assert(Tilemap::cellSize == GroundCollider::cellSize);

template <>
struct Format<TileRows> {
  static void Read(const Reader& reader, TileRows& value) {
    reader.ForEachMember([&value](std::string_view name, const Reader& member) {
      if (name == "legend") {
        Format<decltype(value.legend)>::Read(member, value.legend);
      } else if (name == "rows") {
        Format<decltype(value.rows)>::Read(member, value.rows);
      } else if (name == "at") {
        Format<Cell>::Read(member, value.at);
      } else {
        member.Complain("a map has no such member");
      }
    });
    // Checked after all members are read, since "rows" may come before "legend". The size counts
    // bytes, so a character outside ASCII is refused, too. A space is reserved for cells without a
    // tile.
    for (const auto& [character, tile] : value.legend) {
      if (character.size() != 1 || character == " ") {
        reader.Complain("the legend's \"" + character + "\" is no single character");
      }
    }
    for (const std::string& row : value.rows) {
      for (char character : row) {
        if (character != ' ' && !value.legend.contains({character})) {
          return void(reader.Complain("the legend lacks \"" + std::string{character} + "\""));
        }
      }
    }
  }
  static void Write(const TileRows&, Writer& writer) { writer.Null(); }
};

ENGINE_CLASS(Tilemap);

void Tilemap::Describe(Description<Tilemap>& description) {
  description.Base<Renderer>()
      .Field("color", &Tilemap::color)
      .Property("map", &Tilemap::NoRows, &Tilemap::SetRows);
}

Ref<Tile> Tilemap::TileAt(Cell cell) const {
  auto found = cells.find(cell);
  return found == cells.end() ? nullptr : found->second.tile;
}

Ref<Sprite> Tilemap::SpriteAt(Cell cell) const {
  auto found = cells.find(cell);
  return found == cells.end() ? nullptr : found->second.data.sprite;
}

std::optional<CellShape> Tilemap::ShapeAt(Cell cell) const {
  auto found = cells.find(cell);
  return found == cells.end() ? std::nullopt : found->second.data.shape;
}

void Tilemap::SetTile(Cell cell, Ref<Tile> tile) {
  const std::pair change{cell, tile};
  SetTiles({&change, 1});
}

void Tilemap::SetTiles(std::span<const std::pair<Cell, Ref<Tile>>> changes) {
  // Removed tiles refresh their neighbours, too: these may have to show an edge now.
  std::vector<std::pair<Cell, Ref<Tile>>> touched;
  for (const auto& [cell, tile] : changes) {
    // The old tile must be noted before it is erased or replaced below.
    if (Ref<Tile> old = TileAt(cell)) touched.emplace_back(cell, old);
    if (!tile) {
      cells.erase(cell);
      continue;
    }
    cells[cell].tile = tile;
    touched.emplace_back(cell, tile);
    // Empty bounds start at the first cell, or they would also take in (0, 0). The upper end is
    // exclusive: the cell (5, 3) alone gives (5, 3) to (6, 4). Removing tiles doesn't shrink the
    // bounds; CompressBounds does that.
    if (bounds.min == bounds.max) bounds = {cell, {cell.x + 1, cell.y + 1}};
    bounds.min = {std::min(bounds.min.x, cell.x), std::min(bounds.min.y, cell.y)};
    bounds.max = {std::max(bounds.max.x, cell.x + 1), std::max(bounds.max.y, cell.y + 1)};
  }
  ++version;
  if (!awake) return;
  // While this is set, RefreshCell only collects cells. Each is then filled once, however many
  // tiles ask for it: two tiles side by side ask for 18 cells, of which 12 are different.
  changing = true;
  for (const auto& [cell, tile] : touched) tile->Refresh(*this, cell);
  changing = false;
  // The set is emptied before the loop, so it is ready for the next change.
  for (Cell cell : std::exchange(changed, {})) Fill(cell);
}

void Tilemap::ClearTiles() {
  cells.clear();
  ++version;
}

// The first row is the uppermost one, and "at" is the lower left cell. With three rows at (0, 0),
// the first gets y = 2 and the last y = 0. A space leaves its cell as it was.
void Tilemap::SetRows(const TileRows& written) {
  std::vector<std::pair<Cell, Ref<Tile>>> tiles;
  auto y = written.at.y + static_cast<int>(written.rows.size());
  for (const std::string& row : written.rows) {
    --y;
    int x = written.at.x;
    for (char character : row) {
      auto tile = written.legend.find({character});
      if (tile != written.legend.end()) tiles.emplace_back(Cell{x, y}, tile->second);
      ++x;
    }
  }
  SetTiles(tiles);
}

void Tilemap::RefreshCell(Cell cell) {
  if (changing) {
    changed.insert(cell);
  } else {
    Fill(cell);
  }
}

void Tilemap::Fill(Cell cell) {
  auto found = cells.find(cell);
  if (found == cells.end() || !found->second.tile) return;
  // Starts from empty data, so a sprite or shape that the tile no longer sets doesn't linger.
  TileData data;
  found->second.tile->Fill(*this, cell, data);
  found->second.data = data;
  ++version;
}

void Tilemap::CompressBounds() {
  bounds = {};
  if (cells.empty()) return;
  Cell min = cells.begin()->first;
  Cell max = min;
  for (const auto& [cell, content] : cells) {
    min = {std::min(min.x, cell.x), std::min(min.y, cell.y)};
    max = {std::max(max.x, cell.x), std::max(max.y, cell.y)};
  }
  // The upper end is exclusive, hence the 1.
  bounds = {min, {max.x + 1, max.y + 1}};
}

Rect Tilemap::LocalBounds() const { return {CellToLocal(bounds.min), CellToLocal(bounds.max)}; }

Rect Tilemap::WorldBounds() const { return DrawnTransform().Bounds(LocalBounds()); }

Vector2 Tilemap::CellToLocal(Cell cell) {
  return {static_cast<float>(cell.x) * cellSize, static_cast<float>(cell.y) * cellSize};
}

Vector2 Tilemap::CellToWorld(Cell cell) const {
  return Object().WorldTransform().Point(CellToLocal(cell));
}

Vector2 Tilemap::CellCenterToWorld(Cell cell) const {
  return Object().WorldTransform().Point(CellToLocal(cell) + Vector2{cellSize / 2, cellSize / 2});
}

namespace {

Cell CellAround(Vector2 local) {
  // Limit the number, since converting NaN or a huge float to int is undefined. No map is that
  // large.
  auto number = [](float units) {
    constexpr float limit = 1e6f;
    // Rounds down and not towards zero, so that a point just left of 0 falls into cell -1.
    float cell = std::floor(units / Tilemap::cellSize);
    // Comparisons with NaN are false, so NaN ends up at -limit.
    return static_cast<int>(cell > -limit ? std::min(cell, limit) : -limit);
  };
  return {number(local.x), number(local.y)};
}

}  // namespace

Cell Tilemap::WorldToCell(Vector2 point) const {
  return CellAround(Object().WorldTransform().ToLocal(point));
}

void Tilemap::Awake() {
  awake = true;
  // Fill changes only the data of existing cells, so it may run while the map is iterated.
  for (const auto& [cell, content] : cells) Fill(cell);
}

void Tilemap::OnEnable() {
  Renderer::OnEnable();
  // Gives the collider its cells at once, without waiting for the next FixedStep.
  UpdateCollider();
}

void Tilemap::FixedStep() { UpdateCollider(); }

void Tilemap::UpdateCollider() {
  if (colliderVersion == version) return;
  auto* ground = Object().Get<GroundCollider>();
  if (!ground) return;
  // Noted only once there is a collider, so one that is added later still gets the cells. However
  // many changes came before, they lead to a single SetCells.
  colliderVersion = version;
  std::vector<GroundCollider::SolidCell> solid;
  for (const auto& [cell, content] : cells) {
    if (content.data.shape) solid.push_back({cell, *content.data.shape});
  }
  ground->SetCells(std::move(solid));
}

CellRange Tilemap::CellsInView() const {
  const Camera* camera = Camera::Main();
  if (!camera) return bounds;
  constexpr int around = 2;
  Rect view = camera->View();
  Transform2D place = DrawnTransform();
  Vector2 corner = place.ToLocal(view.min);
  // If the object is rotated, any corner of the view can be the outermost one in local space, so
  // all four are included.
  Rect local = Rect{corner, corner}
                   .Including(place.ToLocal(view.max))
                   .Including(place.ToLocal({view.min.x, view.max.y}))
                   .Including(place.ToLocal({view.max.x, view.min.y}));
  Cell min = CellAround(local.min);
  Cell max = CellAround(local.max);
  // Beyond the camera's view, 2 more cells are kept for sprites that overlap their cells. If the
  // map is out of view, the range is empty or reversed, and the loops in Paint do nothing.
  return {{std::max(min.x - around, bounds.min.x), std::max(min.y - around, bounds.min.y)},
          {std::min(max.x + around + 1, bounds.max.x), std::min(max.y + around + 1, bounds.max.y)}};
}

void Tilemap::Paint(DrawList& list) const {
  Transform2D place = DrawnTransform();
  CellRange range = CellsInView();
  for (int y = range.min.y; y < range.max.y; ++y) {
    // Jumps to the first tile of the row in view and passes over empty cells. This needs the cells
    // to be sorted by y first, then by x.
    for (auto next = cells.lower_bound({range.min.x, y});
         next != cells.end() && next->first.y == y && next->first.x < range.max.x; ++next) {
      const auto& [cell, content] = *next;
      if (!content.data.sprite || !content.tile) continue;
      // The colours are multiplied here and not stored, so a change of either shows in the next
      // frame without a refresh.
      engine::Color shown = content.tile->color * color;
      if (shown.a <= 0) continue;
      Rect own = content.data.sprite->Bounds();
      Vector2 corner = CellToLocal(cell);
      PaintSprite(list, content.data.sprite, SpriteFit::Simple,
                  {own.min + corner, own.max + corner}, place, shown, Material());
    }
  }
}

}  // namespace engine
