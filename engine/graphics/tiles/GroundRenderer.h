#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <utility>
#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteSeries.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Ref.h"

namespace engine {

// The solid cells of a tilemap, with all that is needed to paint them as ground.
class GroundCells {
 public:
  // Copies the solid cells of the map if it has changed since the last call. If "isEndless", the
  // cells at the edges of the map are repeated beside and below it.
  void Follow(const Tilemap& map, bool isEndless = true);
  // Hides open cells, such as a cave: counts them as solid from now on. After this call, IsPainted
  // is true only for cells that look different because of this change.
  void Cover(std::span<const Cell> open);

  bool IsSolid(Cell cell) const { return At(cell).solid; }
  bool IsPainted(Cell cell) const { return At(cell).painted; }
  // The number of the cell's shape in the names of sprites. Full cells: 0, plus 1 if the upper left
  // corner is free, plus 2 if the upper right corner is free. Slopes: from 4 on. See
  // docs/art-keys.md.
  int Row(Cell cell) const;
  // The distance from the cell's lower left corner to the nearest air, in cells, up to 4.
  int DepthAt(Cell corner) const;
  bool IsFull(Cell cell) const;
  // How high the ground is at the left and the right side of the cell, from 0 to 1.
  std::pair<float, float> Heights(Cell cell) const;

 private:
  struct Content {
    bool solid = false;
    bool painted = false;
    CellShape shape{};
    std::uint8_t depth = 0;  // distance to the nearest air, in cells
  };
  std::size_t IndexOf(int x, int y) const;  // both count from "min"
  const Content& At(Cell cell) const;
  Content* Find(Cell cell);  // null outside of the copied cells
  void MeasureDepths();
  bool LooksAsIn(const GroundCells& others, Cell cell) const;

  Cell min;
  int width = 0;
  int height = 0;
  std::vector<Content> cells;
  unsigned version = 0;
};

// Paints the solid cells of the tilemap on its object as earth, darker towards the inside, with
// stones along its edges. docs/art-keys.md says which sprites "look" must have.
class GroundRenderer : public Renderer {
 public:
  GroundRenderer() { SetSortingLayer("Ground"); }

  Ref<SpriteSeries> look;
  // Continues the ground beside and below the map, so that its end is never seen. False for
  // islands.
  bool endless = true;
  // Uses another look from this column of cells on, up to the next column for which this function
  // was called.
  void ChangeLookAt(int column, Ref<SpriteSeries> otherLook);

  Rect WorldBounds() const override;

  static void Describe(Description<GroundRenderer>& description);

 protected:
  void Paint(DrawList& list) const override;
  virtual void PaintCells(DrawList& list) const;
  // The renderer whose map and look are painted: this one. A GroundCover returns the renderer whose
  // ground it covers.
  virtual const GroundRenderer& Ground() const { return *this; }
  virtual const GroundCells& CellsOf(const Tilemap& map) const;
  virtual Color Tint() const { return {}; }
  // Paints the sprite with this name from the look. Its pivot lies on the cell's lower left corner,
  // or on the lower right one if the sprite is mirrored.
  void PaintPart(DrawList& list, const std::string& name, Cell cell, bool mirrored = false) const;
  // Calls "visit" for each cell in the camera's view that has to be painted.
  template <class Visit>
  void ForCellsInView(Visit visit) const;

  mutable GroundCells cells;

 private:
  friend class GroundCover;

  // Everything that decides what the painted ground looks like.
  struct View {
    CellRange range;
    unsigned mapVersion = 0;
    Transform2D place;
    Ref<SpriteSeries> look;
    Ref<engine::Material> material;
    Color tint;

    bool operator==(const View&) const = default;
  };

  const SpriteSeries& LookAt(int column) const;

  std::map<int, Ref<SpriteSeries>> changes;
  // The View and the triangles of the last frame. The triangles are used again as long as the View
  // stays the same, as it does in most frames.
  mutable View painted;
  mutable DrawList picture;
};

// Paints the turf on the ground. It is painted after the characters, so that it covers their feet.
class TurfRenderer : public GroundRenderer {
 public:
  TurfRenderer() { SetSortingLayer("Turf"); }

  static void Describe(Description<TurfRenderer>& description);

 protected:
  void PaintCells(DrawList& list) const override;
};

// A tile for planks and ledges of any length. It shows a left end, a right end or a middle part,
// depending on its neighbours. Only the upper half of its cell is solid.
class PlatformTile : public Tile {
 public:
  PlatformTile();

  Ref<SpriteSeries> look;

  void Fill(const Tilemap& map, Cell cell, TileData& data) const override;

  static void Describe(Description<PlatformTile>& description);
};

// Hides a cave: paints the ground as if the cells of the tilemap on its own object were solid, too.
// The cover is as opaque as that tilemap's colour, so that it can fade out.
//
// It covers the ground of the nearest GroundRenderer: on a sibling of this object, or else on a
// sibling of one of its parents.
class GroundCover : public GroundRenderer {
 public:
  Rect WorldBounds() const override;

  static void Describe(Description<GroundCover>& description);

 protected:
  void Start() override;
  void Paint(DrawList& list) const override;
  const GroundRenderer& Ground() const override { return *ground; }
  const GroundCells& CellsOf(const Tilemap& map) const override;
  Color Tint() const override;

 private:
  Ref<GroundRenderer> ground;
  mutable unsigned version = 0;
};

}  // namespace engine
