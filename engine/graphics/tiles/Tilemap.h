#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/graphics/tiles/Tile.h"
#include "engine/object/Color.h"

namespace engine {

// A rectangle of cells. "min" is the first cell, "max" lies one cell beyond the last on both axes.
struct CellRange {
  Cell min;
  Cell max;

  bool operator==(const CellRange&) const = default;
};

// A map as content files write it. Each row is a string, the uppermost row first. Each character is
// a tile from the legend, and a space is an empty cell.
//
//   {"legend": {"#": "tiles/earth", "/": "tiles/slope"}, "rows": ["  /", "/##"], "at": [0, 0]}
struct TileRows {
  std::map<std::string, Ref<Tile>> legend;
  std::vector<std::string> rows;
  Cell at;  // the cell of the first character in the lowest row
};

// A grid of square tiles. If its object has a GroundCollider, the map tells it which cells are
// solid. This happens when the map is enabled, before the first physics step after a change, and
// when UpdateCollider is called.
class Tilemap : public Renderer {
 public:
  static constexpr float cellSize = 16;  // in world units

  // Multiplies the colours of all tiles.
  engine::Color color;

  // Null if the cell is empty.
  Ref<Tile> TileAt(Cell cell) const;
  Ref<Sprite> SpriteAt(Cell cell) const;
  // Empty if nothing in the cell is solid.
  std::optional<CellShape> ShapeAt(Cell cell) const;

  // Puts a tile into the cell. Null clears the cell.
  void SetTile(Cell cell, Ref<Tile> tile);
  // Sets many tiles. They choose their sprites only when all are in place, since that may depend on
  // their neighbours.
  void SetTiles(std::span<const std::pair<Cell, Ref<Tile>>> changes);
  void ClearTiles();
  void SetRows(const TileRows& rows);
  // Lets the cell's tile decide again what the cell looks like.
  void RefreshCell(Cell cell);
  // A number that changes whenever the tile or the look of a cell changes.
  unsigned Version() const { return version; }

  // A rectangle around all cells that have ever been set. Only CompressBounds makes it smaller.
  const CellRange& CellBounds() const { return bounds; }
  // Shrinks CellBounds to the cells that have a tile, even if the tile is invisible.
  void CompressBounds();
  // CellBounds in the object's own coordinates, before its scale and rotation.
  Rect LocalBounds() const;

  // The cell's lower left corner.
  static Vector2 CellToLocal(Cell cell);
  Vector2 CellToWorld(Cell cell) const;
  Vector2 CellCenterToWorld(Cell cell) const;
  Cell WorldToCell(Vector2 point) const;

  // Gives the solid cells to the GroundCollider now, for code that can't wait for the next physics
  // step.
  void UpdateCollider();

  Rect WorldBounds() const override;

  static void Describe(Description<Tilemap>& description);

 protected:
  void Awake() override;
  void OnEnable() override;
  void FixedStep() override;
  void Paint(DrawList& list) const override;
  // The cells that the main camera sees, and two more on each side, because sprites may be larger
  // than cells.
  CellRange CellsInView() const;

 private:
  struct Content {
    Ref<Tile> tile;
    TileData data;
  };
  // Sorts cells by rows, from the bottom to the top, and each row from left to right.
  struct Before {
    bool operator()(Cell a, Cell b) const { return a.y != b.y ? a.y < b.y : a.x < b.x; }
  };

  TileRows NoRows() const { return {}; }
  void Fill(Cell cell);

  std::map<Cell, Content, Before> cells;
  CellRange bounds;
  unsigned version = 1;
  unsigned colliderVersion = 0;
  // False until Awake. Before that, the tiles aren't asked what they look like, because their own
  // files may not have been read yet.
  bool awake = false;
  // True while SetTiles refreshes cells. RefreshCell then only collects them in "changed", so that
  // each is filled only once.
  bool changing = false;
  std::set<Cell, Before> changed;
};

}  // namespace engine
