#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <utility>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/picture/DrawList.h"
#include "engine/picture/Renderer.h"
#include "engine/picture/SpriteSeries.h"
#include "engine/picture/tiles/Tilemap.h"

namespace engine {

// What is solid of a tilemap, ready to be painted as ground.
class GroundCells {
 public:
  // Looks at the map again when it has changed. Endless ground goes on beside and below the map.
  void Follow(const Tilemap& map, bool isEndless = true);
  // Makes these solid, too. Painted are only those that look otherwise for it.
  void Cover(std::span<const Cell> open);

  bool IsSolid(Cell cell) const { return At(cell).solid; }
  bool IsPainted(Cell cell) const { return At(cell).painted; }
  // The row of the earth's and the turf's pictures: 0 to 3 for full cells, by their free corners at
  // the left and the right, then the slopes.
  int Row(Cell cell) const;
  // How many cells lie between this one's lower left corner and the air, up to 4.
  int DepthAt(Cell corner) const;
  bool IsFull(Cell cell) const;
  // Of its left and right side, from 0 to 1.
  std::pair<float, float> Heights(Cell cell) const;

 private:
  struct Content {
    bool solid = false;
    bool painted = false;
    CellShape shape{};
    std::uint8_t depth = 0;  // cells to the nearest air
  };
  std::size_t IndexOf(int x, int y) const;  // both from the lower left corner
  const Content& At(Cell cell) const;
  Content* Find(Cell cell);  // null beyond all that it knows
  void MeasureDepths();
  bool LooksAsIn(const GroundCells& others, Cell cell) const;

  Cell min;
  int width = 0;
  int height = 0;
  std::vector<Content> cells;
  unsigned version = 0;
};

// Paints the solid cells of the tilemap on its object as earth, darker towards the inside, with
// stones along its edges. The parts are described in docs/art.md.
class GroundRenderer : public Renderer {
 public:
  GroundRenderer() { SetSortingLayer("Ground"); }

  Ref<SpriteSeries> look;
  // So that no end of the world shows. An island isn't.
  bool endless = true;
  // Another look for this column of cells and all to the right of it, up to the next such column.
  void ChangeLookAt(int column, Ref<SpriteSeries> otherLook);

  Rect WorldBounds() const override;

  static void Describe(Description<GroundRenderer>& description);

 protected:
  void Paint(DrawList& list) const override;
  virtual void PaintCells(DrawList& list) const;
  // Whose map and look it paints.
  virtual const GroundRenderer& Ground() const { return *this; }
  virtual const GroundCells& CellsOf(const Tilemap& map) const;
  virtual Color Tint() const { return {}; }
  // With its pivot on the cell's lower left corner, or, mirrored, on the lower right.
  void PaintPart(DrawList& list, const std::string& name, Cell cell, bool mirrored = false) const;
  // Visits the solid cells that the camera sees.
  template <class Visit>
  void ForCellsInView(Visit visit) const;

  mutable GroundCells cells;

 private:
  friend class GroundCover;

  // What a picture of the ground depends on.
  struct View {
    CellRange range;
    unsigned mapVersion = 0;
    Placement place;
    Ref<SpriteSeries> look;
    Ref<engine::Material> material;
    Color tint;

    bool operator==(const View&) const = default;
  };

  const SpriteSeries& LookAt(int column) const;

  std::map<int, Ref<SpriteSeries>> changes;
  // Kept until something else is seen: most frames show the same cells as the one before.
  mutable View painted;
  mutable DrawList picture;
};

// Paints the turf of the same ground, over the feet of who stands on it.
class TurfRenderer : public GroundRenderer {
 public:
  TurfRenderer() { SetSortingLayer("Turf"); }

  static void Describe(Description<TurfRenderer>& description);

 protected:
  void PaintCells(DrawList& list) const override;
};

// A plank or ledge of any length: with ends at its left and right, and the middle between them. It
// is as thin as its wood.
class PlatformTile : public Tile {
 public:
  PlatformTile();

  Ref<SpriteSeries> look;

  void Fill(const Tilemap& map, Cell cell, TileData& data) const override;

  static void Describe(Description<PlatformTile>& description);
};

// Lies before what is hidden in the ground around it, the nearest one beside an object above. Looks
// as that would if the cells of the tilemap on its own object were solid, too, and fades with the
// colour of that tilemap.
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
