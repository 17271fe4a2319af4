#pragma once

#include <optional>

#include "engine/content/Asset.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Sprite;
class Tilemap;
enum class CellShape : int;

// What a cell of a tilemap shows, and which part of it is solid. Without a shape, nothing is solid.
struct TileData {
  Ref<Sprite> sprite;
  std::optional<CellShape> shape;
};

// A kind of tile, shared by all cells that look alike. Subclasses can choose the sprite depending
// on the neighbouring cells.
class Tile : public Asset {
 public:
  Tile();

  // Painted with its pivot on the cell's lower left corner.
  Ref<Sprite> sprite;
  // Read in every frame, so that a change shows at once in all maps.
  Color color;
  // The solid part of the cell: all of it, unless a content file says otherwise. Empty if nothing
  // is solid.
  std::optional<CellShape> shape;

  // Called when this tile was put into the cell or removed from it. Refreshes all cells of the map
  // that may look different now: the cell and the eight around it, unless a subclass overrides
  // this.
  virtual void Refresh(Tilemap& map, Cell cell) const;
  // Decides what the cell looks like. Called again after each refresh, and may choose at random.
  virtual void Fill(const Tilemap& map, Cell cell, TileData& data) const;

  static void Describe(Description<Tile>& description);
};

}  // namespace engine
