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

// What one cell of a tilemap shows, and what part of it is solid; nothing when empty.
struct TileData {
  Ref<Sprite> sprite;
  std::optional<CellShape> shape;
};

// What lies in the cells of a tilemap, shared by all cells that look alike. Classes of their own
// may choose the picture by the neighbours.
class Tile : public Asset {
 public:
  Tile();

  // Its pivot lies on the cell's lower left corner.
  Ref<Sprite> sprite;
  // Read whenever the tile is shown: a change shows at once in all maps.
  Color color;
  // Full unless content says otherwise; null lets everything through.
  std::optional<CellShape> shape;

  // This tile came to the cell, or left it: refreshes all cells of the map that may look different
  // now. Unless a class knows better, those are the cell and the eight around it.
  virtual void Refresh(Tilemap& map, Cell cell) const;
  // Says what the cell looks like. Asked again after each refresh, and may answer by chance.
  virtual void Fill(const Tilemap& map, Cell cell, TileData& data) const;

  static void Describe(Description<Tile>& description);
};

}  // namespace engine
