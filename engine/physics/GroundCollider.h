#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/physics/Collider.h"

namespace engine {

// What part of a cell is solid. Up means rising to the right; the gentle slopes take two cells. A
// board is the cell's upper half.
ENGINE_ENUM(CellShape, int, Full, Up45, Down45, Up26Low, Up26High, Down26High, Down26Low, Board);

// The ground of a place, made of cells. Bodies slide along the outline of all cells together, so
// that no seam trips them; questions and triggers find it solid all through.
class GroundCollider : public Collider {
 public:
  static constexpr float cellSize = 16;

  struct SolidCell {
    Cell cell;
    CellShape shape = CellShape::Full;
  };
  // Takes the place of all cells so far.
  void SetCells(std::vector<SolidCell> newCells);
  std::vector<std::vector<Vector2>> Outlines() const override;

  static void Describe(Description<GroundCollider>& description);

 protected:
  std::vector<Convex> Shape() const override;

 private:
  std::vector<SolidCell> cells;
};

}  // namespace engine
