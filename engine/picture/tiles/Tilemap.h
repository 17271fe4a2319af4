#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Color.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/tiles/Tile.h"

namespace engine {

// Cells from the minimum to below the maximum.
struct CellRange {
  Cell min;
  Cell max;

  bool operator==(const CellRange&) const = default;
};

// A map as it is written in content: each row a text, the upper first, each character a tile of the
// legend, a blank for none.
//
//   {"legend": {"#": "tiles/earth", "/": "tiles/slope"}, "rows": ["  /", "/##"], "at": [0, 0]}
struct TileRows {
  std::map<std::string, Ref<Tile>> legend;
  std::vector<std::string> rows;
  Cell at;  // of the lowest row's first character
};

// A grid of tiles, each a square of 16 units. A ground collider on the same object gets the solid
// ones: when the map wakes, before the next physics step after a change, or on demand.
class Tilemap : public Renderer {
 public:
  static constexpr float cellSize = 16;

  // Multiplies the colours of all tiles.
  engine::Color color;

  // None where the cell is empty.
  Ref<Tile> TileAt(Cell cell) const;
  Ref<Sprite> SpriteAt(Cell cell) const;
  // Empty where nothing is solid.
  std::optional<CellShape> ShapeAt(Cell cell) const;

  // None clears the cell.
  void SetTile(Cell cell, Ref<Tile> tile);
  // All tiles lie in their cells before any of them looks at its neighbours.
  void SetTiles(std::span<const std::pair<Cell, Ref<Tile>>> changes);
  void ClearTiles();
  void SetRows(const TileRows& rows);
  // Asks the cell's tile anew what it looks like.
  void RefreshCell(Cell cell);
  // Changes with every change of what the cells hold or look like.
  unsigned Version() const { return version; }

  // Grow with the cells that are set, and never shrink by themselves.
  const CellRange& CellBounds() const { return bounds; }
  // Shrinks them to the cells that hold a tile, however it looks.
  void CompressBounds();
  // Around the object, before its scale.
  Rect LocalBounds() const;

  // The cell's lower left corner.
  static Vector2 CellToLocal(Cell cell);
  Vector2 CellToWorld(Cell cell) const;
  Vector2 CellCenterToWorld(Cell cell) const;
  Cell WorldToCell(Vector2 point) const;

  // Hands the solid cells to the ground collider now, for whoever can't wait for the next step.
  void UpdateCollider();

  Rect WorldBounds() const override;

  static void Describe(Description<Tilemap>& description);

 protected:
  void Wake() override;
  void OnEnable() override;
  void FixedStep() override;
  void Paint(DrawList& list) const override;
  // The cells that the main camera may see, with some around them: tiles may be larger than cells.
  CellRange CellsInView() const;

 private:
  struct Content {
    Ref<Tile> tile;
    TileData data;
  };
  // From below to above, from left to right.
  struct Before {
    bool operator()(Cell a, Cell b) const { return a.y != b.y ? a.y < b.y : a.x < b.x; }
  };

  TileRows NoRows() const { return {}; }
  void Fill(Cell cell);

  std::map<Cell, Content, Before> cells;
  CellRange bounds;
  unsigned version = 1;
  unsigned colliderVersion = 0;
  // Until it wakes, the tiles it names may still be read from content.
  bool awake = false;
  // While many tiles change, those that are to be filled after all are in place.
  bool changing = false;
  std::set<Cell, Before> changed;
};

}  // namespace engine
