#include "engine/physics/GroundCollider.h"

#include <algorithm>
#include <map>
#include <set>

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(GroundCollider);

namespace {

// The corners of each CellShape, counter-clockwise, in halves of a cell. The header explains the
// names of the shapes, such as Up26Low. A vertical side has another corner in the middle, because a
// gentle slope in the next cell may end there.
using Corners = std::vector<Cell>;

const Corners& CornersOf(CellShape shape) {
  static const Corners all[] = {
      {{0, 0}, {2, 0}, {2, 1}, {2, 2}, {0, 2}, {0, 1}},  // Full
      {{0, 0}, {2, 0}, {2, 1}, {2, 2}},                  // Up45
      {{0, 0}, {2, 0}, {0, 2}, {0, 1}},                  // Down45
      {{0, 0}, {2, 0}, {2, 1}},                          // Up26Low
      {{0, 0}, {2, 0}, {2, 1}, {2, 2}, {0, 1}},          // Up26High
      {{0, 0}, {2, 0}, {2, 1}, {0, 2}, {0, 1}},          // Down26High
      {{0, 0}, {2, 0}, {0, 1}},                          // Down26Low
      {{0, 1}, {2, 1}, {2, 2}, {0, 2}},                  // Board
  };
  return all[static_cast<int>(shape)];
}

bool operator<(Cell a, Cell b) { return a.y != b.y ? a.y < b.y : a.x < b.x; }
struct Before {
  bool operator()(Cell a, Cell b) const { return a < b; }
};

Vector2 CornerAt(Cell halves) {
  constexpr float half = GroundCollider::cellSize / 2;
  return {static_cast<float>(halves.x) * half, static_cast<float>(halves.y) * half};
}

Cell Minus(Cell a, Cell b) { return {a.x - b.x, a.y - b.y}; }
int Turn(Cell a, Cell b) { return a.x * b.y - a.y * b.x; }

}  // namespace

void GroundCollider::Describe(Description<GroundCollider>& description) {
  description.Base<Collider>();
}

void GroundCollider::SetCells(std::vector<SolidCell> newCells) {
  cells = std::move(newCells);
  ShapeChanged();
}

// Joins full cells into rectangles that are as large as possible, and boards into long ones. Each
// slope becomes a piece of its own.
std::vector<Convex> GroundCollider::Shape() const {
  std::vector<Convex> shapes;
  std::set<Cell, Before> full, boards;
  for (const SolidCell& cell : cells) {
    if (cell.shape == CellShape::Full || cell.shape == CellShape::Board) {
      (cell.shape == CellShape::Full ? full : boards).insert(cell.cell);
      continue;
    }
    Convex piece;
    for (Cell corner : CornersOf(cell.shape)) {
      Vector2 point = CornerAt({cell.cell.x * 2 + corner.x, cell.cell.y * 2 + corner.y});
      piece.corners[static_cast<std::size_t>(piece.count++)] = point;
    }
    shapes.push_back(piece);
  }
  while (!boards.empty()) {
    const Cell first = *boards.begin();
    int end = first.x;
    while (boards.erase({end, first.y})) ++end;
    shapes.push_back(Convex::Box(
        {CornerAt({first.x * 2, first.y * 2 + 1}), CornerAt({end * 2, first.y * 2 + 2})}));
  }
  while (!full.empty()) {
    Cell first = *full.begin();
    Cell end{first.x, first.y + 1};
    while (full.contains({end.x, first.y})) ++end.x;
    auto rowIsFull = [&full, first, &end] {
      for (int x = first.x; x < end.x; ++x) {
        if (!full.contains({x, end.y})) return false;
      }
      return true;
    };
    while (rowIsFull()) ++end.y;
    for (int y = first.y; y < end.y; ++y) {
      for (int x = first.x; x < end.x; ++x) full.erase({x, y});
    }
    shapes.push_back(
        Convex::Box({CornerAt({first.x * 2, first.y * 2}), CornerAt({end.x * 2, end.y * 2})}));
  }
  return shapes;
}

std::vector<std::vector<Vector2>> GroundCollider::Outlines() const {
  // Two neighbouring cells share an edge, which each of them has in the opposite direction. Remove
  // both: only the outline remains.
  std::multimap<Cell, Cell, Before> edges;
  for (const SolidCell& cell : cells) {
    const Corners& corners = CornersOf(cell.shape);
    for (std::size_t i = 0; i < corners.size(); ++i) {
      Cell offset{cell.cell.x * 2, cell.cell.y * 2};
      Cell from = offset + corners[i];
      Cell to = offset + corners[(i + 1) % corners.size()];
      auto [begin, end] = edges.equal_range(to);
      auto opposite =
          std::find_if(begin, end, [from](const auto& edge) { return edge.second == from; });
      if (opposite != end) {
        edges.erase(opposite);
      } else {
        edges.emplace(from, to);
      }
    }
  }
  std::vector<std::vector<Vector2>> outlines;
  while (!edges.empty()) {
    std::vector<Cell> loop;
    auto edge = edges.begin();
    Cell start = edge->first;
    Cell from = start;
    Cell to = edge->second;
    edges.erase(edge);
    loop.push_back(from);
    while (to != start) {
      Cell direction = Minus(to, from);
      loop.push_back(to);
      // Where two parts of the ground touch only at a corner, turn left, so that each part gets an
      // outline of its own.
      auto [begin, end] = edges.equal_range(to);
      auto next = std::max_element(begin, end, [direction](const auto& a, const auto& b) {
        return Turn(direction, Minus(a.second, a.first)) <
               Turn(direction, Minus(b.second, b.first));
      });
      if (next == end) break;
      from = to;
      to = next->second;
      edges.erase(next);
    }
    std::vector<Vector2> outline;
    for (std::size_t i = 0; i < loop.size(); ++i) {
      Cell before = loop[(i + loop.size() - 1) % loop.size()];
      Cell after = loop[(i + 1) % loop.size()];
      if (Turn(Minus(loop[i], before), Minus(after, loop[i])) != 0)
        outline.push_back(CornerAt(loop[i]));
    }
    if (outline.size() >= 3) outlines.push_back(std::move(outline));
  }
  return outlines;
}

}  // namespace engine
