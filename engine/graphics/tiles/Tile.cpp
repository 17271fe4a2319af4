/*
 * Gives a tile its default behaviour in a tilemap: the same sprite and shape wherever it lies, and
 * a refresh of its surroundings when it changes.
 */
#include "engine/graphics/tiles/Tile.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/GroundCollider.h"

namespace engine {

ENGINE_CLASS(Tile);

Tile::Tile() : shape(CellShape::Full) {}

void Tile::Describe(Description<Tile>& description) {
  description.Field("sprite", &Tile::sprite)
      .Field("color", &Tile::color)
      .Field("shape", &Tile::shape);
}

// Includes the diagonal neighbours, since a subclass may choose its sprite by them.
void Tile::Refresh(Tilemap& map, Cell cell) const {
  for (int y = -1; y <= 1; ++y) {
    for (int x = -1; x <= 1; ++x) map.RefreshCell(cell + Cell{x, y});
  }
}

void Tile::Fill(const Tilemap&, Cell, TileData& data) const {
  data.sprite = sprite;
  data.shape = shape;
}

}  // namespace engine
