// The Old Workings and what maps open lie otherwise at each visit. Whatever they look like, one
// gets through.
#include <deque>
#include <set>

#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/tiles/Tilemap.h"
#include "game/world/generators/LocationGenerator.h"
#include "game/world/mechanisms/Elevator.h"
#include "tests/Rounds.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

using engine::Cell;

// Finds out where somebody on foot gets to: 3 cells up, 5 across, down from anywhere, and with
// lifts. Doors count as open.
class Walker {
 public:
  explicit Walker(const engine::SceneObject& place)
      : ground(*place.Find("Ground")->Get<engine::Tilemap>()),
        boards(*place.Find("Platforms")->Get<engine::Tilemap>()) {
    for (const auto* lift : place.GetAllInChildren<Elevator>(true)) {
      const engine::SceneObject& object = lift->Object();
      lifts.emplace_back(StopOf(*object.Find("Bottom")), StopOf(*object.Find("Top")));
    }
  }

  void WalkFrom(Cell start) {
    std::deque<Cell> next{start};
    while (!next.empty()) {
      const Cell from = next.front();
      next.pop_front();
      if (!reached.insert({from.x, from.y}).second) continue;
      for (const auto& [bottom, top] : lifts) {
        if (IsOn(from, bottom)) next.push_back(top);
        if (IsOn(from, top)) next.push_back(bottom);
      }
      for (int x = -5; x <= 5; ++x) {
        const int highest = std::min(3, 5 - std::abs(x));
        for (int y = highest; y >= -deepest; --y) {
          const Cell to = from + Cell{x, y};
          if (CanStand(to) && IsFreeBetween(from, to)) next.push_back(to);
        }
      }
    }
  }
  bool HasReached(const engine::SceneObject& thing) const {
    const Cell at = ground.WorldToCell(thing.Position() + engine::Vector2{0, 4});
    return reached.contains({at.x, at.y});
  }

 private:
  static constexpr int deepest = 20;

  Cell StopOf(const engine::SceneObject& end) const {
    return ground.WorldToCell(end.Position() + engine::Vector2{0, 4});
  }
  // A platform is four cells wide.
  static bool IsOn(Cell cell, Cell stop) {
    return cell.y == stop.y && cell.x >= stop.x - 2 && cell.x <= stop.x + 1;
  }
  bool IsFree(int x, int y) const {
    for (int height = 0; height < 3; ++height) {
      if (ground.TileAt({x, y + height})) return false;
    }
    return true;
  }
  bool CanStand(Cell cell) const {
    const Cell below = cell + Cell{0, -1};
    const bool isOnLift = std::ranges::any_of(lifts, [cell](const auto& ends) {
      return IsOn(cell, ends.first) || IsOn(cell, ends.second);
    });
    return (isOnLift || ground.TileAt(below) || boards.TileAt(below)) && IsFree(cell.x, cell.y);
  }
  // Up first, then across, then down.
  bool IsFreeBetween(Cell from, Cell to) const {
    const int top = std::max(from.y, to.y);
    for (int x = std::min(from.x, to.x); x <= std::max(from.x, to.x); ++x) {
      if (!IsFree(x, top)) return false;
    }
    for (int y = from.y; y < top; ++y) {
      if (!IsFree(from.x, y)) return false;
    }
    for (int y = to.y; y < top; ++y) {
      if (!IsFree(to.x, y)) return false;
    }
    return true;
  }

  const engine::Tilemap& ground;
  const engine::Tilemap& boards;
  std::vector<std::pair<Cell, Cell>> lifts;
  std::set<std::pair<int, int>> reached;
};

class Workings : public RealContentTest {
 protected:
  // Asleep, so that it needs no player.
  engine::SceneObject& Make(const std::string& key = "locations/workings_place") {
    engine::SceneObject& place = assets.Get<engine::Template>(key)->CreateAsleep();
    for (auto* generator : place.GetAllInChildren<LocationGenerator>(true)) generator->Generate();
    return place;
  }
};

TEST_F(Workings, EveryLayoutCanBeWalkedThrough) {
  std::set<std::string> layouts;
  for (int round = 0; round < engine::Rounds(20); ++round) {
    engine::SceneObject& place = Make();
    const auto& ground = *place.Find("Ground")->Get<engine::Tilemap>();
    Walker walker(place);
    walker.WalkFrom(ground.WorldToCell(place.Find("RoadStone")->Position()));
    std::string layout;
    std::set<std::string> missed;
    std::map<std::string, int> found;
    for (const auto* generator : place.GetAllInChildren<LocationGenerator>(true)) {
      for (const engine::SceneObject* piece : generator->Object().Children()) {
        for (const engine::SceneObject* thing : piece->Children()) {
          layout += thing->name[0];
          static const std::set<std::string> wanted{"Brake", "SecondBrake", "Tap",   "SecondTap",
                                                    "Lever", "InkBarrel",   "Chest", "ToTown"};
          if (!wanted.contains(thing->name)) continue;
          ++found[thing->name];
          if (!walker.HasReached(*thing)) missed.insert(thing->name);
        }
      }
    }
    EXPECT_THAT(missed, testing::IsEmpty()) << layout;
    // What quests need is there each time.
    EXPECT_EQ(found["Brake"] + found["SecondBrake"], 3);
    EXPECT_EQ(found["Tap"] + found["SecondTap"], 3);
    EXPECT_EQ(found["InkBarrel"], 3);
    EXPECT_EQ(found["ToTown"], 1);
    layouts.insert(layout);
    place.Destroy();
    app.Frame(0.02, false);
  }
  EXPECT_GT(layouts.size(), 15u) << "hardly two visits are alike";
}

TEST_F(Workings, SoCanWhateverAMapOpens) {
  for (const char* lands :
       {"field_and_crypt", "wood_and_field", "crypt_and_wood", "mine_and_crypt", "wood_and_mine"}) {
    for (int round = 0; round < engine::Rounds(8); ++round) {
      engine::SceneObject& place = Make("locations/unwritten/" + std::string(lands));
      Walker walker(place);
      walker.WalkFrom(place.Find("Ground")->Get<engine::Tilemap>()->WorldToCell(
          place.Find("Start")->Position() + engine::Vector2{0, 24}));
      std::string layout;
      std::set<std::string> missed;
      for (const auto* generator : place.GetAllInChildren<LocationGenerator>(true)) {
        for (const engine::SceneObject* piece : generator->Object().Children()) {
          for (const engine::SceneObject* thing : piece->Children()) {
            layout += thing->name + ' ';
            const bool isChest = thing->name == "Chest" || thing->name == "Hoard";
            if (!isChest && thing->name != "WayHome" && thing->name != "Signpost") continue;
            if (walker.HasReached(*thing)) continue;
            missed.insert(thing->name + " behind " + piece->Children().front()->name);
          }
        }
      }
      EXPECT_THAT(missed, testing::IsEmpty()) << lands << ": " << layout;
      EXPECT_THAT(layout, testing::HasSubstr("WayHome"));
      place.Destroy();
      app.Frame(0.02, false);
    }
  }
}

}  // namespace
}  // namespace game
