#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/physics/Collider.h"

namespace engine {

// Which part of a cell is solid. Up slopes rise to the right, Down slopes fall. A slope of 45
// degrees fills one cell. One of 26 degrees takes two cells, the Low and the High one. A board
// fills the upper half of its cell.
ENGINE_ENUM(CellShape, int, Full, Up45, Down45, Up26Low, Up26High, Down26High, Down26Low, Board);

// The ground of a location, made of cells. Bodies slide along the outline of all cells together, so
// they don't get caught where two cells meet. For queries and triggers, the ground is solid
// everywhere inside.
class GroundCollider : public Collider {
 public:
  static constexpr float cellSize = 16;

  struct SolidCell {
    Cell cell;
    CellShape shape = CellShape::Full;
  };
  void SetCells(std::vector<SolidCell> newCells);
  std::vector<std::vector<Vector2>> Outlines() const override;

  static void Describe(Description<GroundCollider>& description);

 protected:
  std::vector<Convex> Shape() const override;

 private:
  std::vector<SolidCell> cells;
};

}  // namespace engine
