// Calculates which points a hero can reach by walking, jumping, swimming and using lifts. All
// classes jump equally far.
#pragma once

#include <deque>

#include "engine/object/SceneObject.h"
#include "engine/physics/Convex.h"
#include "game/world/mechanisms/Elevator.h"

namespace game {

class Walker {
 public:
  // How many cells to the side the hero gets in one jump, without and with a dash. A jump that also
  // leads up is one cell shorter for each cell of height. A cell is `step` units wide.
  static constexpr int byALeap = 10, byALeapAndADash = 38;
  static constexpr int upwards = 6;
  static constexpr float step = 8;

  // Only points inside this area can be reached.
  explicit Walker(const engine::Rect& area, int ownAcross = byALeapAndADash)
      : across(ownAcross),
        first(CellAt(area.min)),
        width(CellAt(area.max).x - first.x + 1),
        height(CellAt(area.max).y - first.y + 1),
        spots(static_cast<std::size_t>(width) * static_cast<std::size_t>(height)) {}

  void AddGround(const engine::Convex& piece) {
    ForCellsIn(piece.Bounds(), [&piece](Spot& spot, engine::Vector2 middle) {
      if (engine::Nearest(piece, middle) == middle) spot.isSolid = true;
    });
  }
  // Adds a one-way platform. The hero can stand on its upper edge.
  void AddBoard(const engine::Rect& board) {
    const float top = std::round(board.max.y / step) * step + step / 2;
    ForCellsIn({{board.min.x, top}, {board.max.x, top}}, Carry);
  }
  void AddWater(const engine::Rect& water) { ForCellsIn(water, Carry); }
  // Adds all lifts. The hero can jump off a lift on its way, so a lift counts as a platform at each
  // point of its way.
  void AddLifts(const engine::SceneObject& place) {
    constexpr engine::Vector2 platform{62, 0};
    for (const auto* lift : place.GetAllInChildren<Elevator>(true)) {
      const engine::Vector2 start = lift->Object().Find("Bottom")->Position();
      const engine::Vector2 way = lift->Object().Find("Top")->Position() - start;
      const int stops = static_cast<int>(way.Length() / step) + 1;
      for (int i = 0; i <= stops; ++i) {
        const float share = static_cast<float>(i) / static_cast<float>(stops);
        AddBoard(engine::Rect::FromCenter(start + way * share, platform));
      }
    }
  }

  // Marks all points that the hero can reach from here. Can be called several times, with different
  // starts.
  void WalkFrom(engine::Vector2 feet) {
    engine::Cell start = CellAt(feet);
    while (Knows(start) && !CanStand(start)) --start.y;
    std::deque<engine::Cell> next{start};
    while (!next.empty()) {
      const engine::Cell from = next.front();
      next.pop_front();
      if (!Knows(from) || std::exchange(At(from).isReached, true)) continue;
      for (int x = -across; x <= across; ++x) {
        for (int y = std::min(upwards, across - std::abs(x)); Knows(from + engine::Cell{x, y});
             --y) {
          const engine::Cell to = from + engine::Cell{x, y};
          if (CanStand(to) && !At(to).isReached && IsFreeBetween(from, to)) next.push_back(to);
        }
      }
    }
  }
  // Returns whether the hero can stand at a point where its body touches this area.
  bool Reaches(const engine::Rect& thing) {
    constexpr engine::Vector2 body{20, 38};
    bool does = false;
    ForCellsIn({thing.min - body, thing.max + body}, [&](const Spot& spot, engine::Vector2 middle) {
      const engine::Vector2 feet = middle - engine::Vector2{0, step / 2};
      const engine::Rect own{feet - engine::Vector2{body.x / 2, 0},
                             feet + engine::Vector2{body.x / 2, body.y}};
      does = does || (spot.isReached && own.Overlaps(thing));
    });
    return does;
  }

 private:
  struct Spot {
    bool isSolid = false;
    bool carries = false;  // the hero can stand here, because of a one-way platform or water
    bool isReached = false;
  };

  static engine::Cell CellAt(engine::Vector2 place) {
    return {static_cast<int>(std::floor(place.x / step)),
            static_cast<int>(std::floor(place.y / step))};
  }
  static void Carry(Spot& spot, engine::Vector2) { spot.carries = true; }

  bool Knows(engine::Cell cell) const {
    return cell.x >= first.x && cell.x < first.x + width && cell.y >= first.y &&
           cell.y < first.y + height;
  }
  Spot& At(engine::Cell cell) {
    return spots[static_cast<std::size_t>(cell.x - first.x) * static_cast<std::size_t>(height) +
                 static_cast<std::size_t>(cell.y - first.y)];
  }
  template <class Visit>
  void ForCellsIn(const engine::Rect& area, Visit visit) {
    const engine::Cell from = CellAt(area.min), to = CellAt(area.max);
    for (int x = from.x; x <= to.x; ++x) {
      for (int y = from.y; y <= to.y; ++y) {
        if (!Knows({x, y})) continue;
        visit(At({x, y}),
              engine::Vector2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} * step);
      }
    }
  }

  bool IsFree(engine::Cell feet) {
    constexpr int tall = 5;
    for (int y = 0; y < tall; ++y) {
      const engine::Cell cell = feet + engine::Cell{0, y};
      if (Knows(cell) && At(cell).isSolid) return false;
    }
    return true;
  }
  bool CanStand(engine::Cell cell) {
    const engine::Cell below = cell + engine::Cell{0, -1};
    return (At(cell).carries || (Knows(below) && At(below).isSolid)) && IsFree(cell);
  }
  // Returns whether there is room to move up, then to the side, and then down.
  bool IsFreeBetween(engine::Cell from, engine::Cell to) {
    const int top = std::max(from.y, to.y);
    for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x) {
      if (!IsFree({x, top})) return false;
    }
    for (int y = from.y; y < top; ++y) {
      if (!IsFree({from.x, y})) return false;
    }
    for (int y = to.y; y < top; ++y) {
      if (!IsFree({to.x, y})) return false;
    }
    return true;
  }

  int across;
  engine::Cell first;
  int width, height;
  std::vector<Spot> spots;
};

}  // namespace game
