// Tests locations that are generated anew each time: the Old Workings, and those that are opened by
// maps. The hero must be able to get through every layout.
#include <set>

#include "engine/content/Template.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/SceneObject.h"
#include "game/world/generators/LocationGenerator.h"
#include "tests/Rounds.h"
#include "tests/game/RealContent.h"
#include "tests/game/world/Walker.h"

namespace game {
namespace {

// The rectangle grows up and to the right from the point that CellToWorld returns, so that point
// has to be the cell's lower left corner.
engine::Rect CellIn(const engine::Tilemap& map, engine::Cell cell) {
  const engine::Vector2 corner = map.CellToWorld(cell);
  return {corner, corner + engine::Vector2{engine::Tilemap::cellSize, engine::Tilemap::cellSize}};
}

class Workings : public RealContentTest {
 protected:
  // Creates the location but leaves it inactive, so that it needs no player.
  engine::SceneObject& Make(const std::string& key = "locations/workings_place") {
    // The place stays inactive, so the test runs each generator itself. WalkFrom and the loops
    // over the pieces work on what Generate leaves below the place.
    engine::SceneObject& place = assets.Get<engine::Template>(key)->CreateAsleep();
    for (auto* generator : place.GetAllInChildren<LocationGenerator>(true)) generator->Generate();
    return place;
  }

  // Returns a Walker that has marked all points that the hero can reach from the start. Doors count
  // as open.
  static Walker WalkFrom(const engine::SceneObject& place, const char* start) {
    // Neither result of Find is checked, so the place must have the children "Ground" and
    // "Platforms", each with a Tilemap.
    const auto& ground = *place.Find("Ground")->Get<engine::Tilemap>();
    const auto& boards = *place.Find("Platforms")->Get<engine::Tilemap>();
    engine::Rect area = ground.WorldBounds();
    area.max.y += 200;  // room for platforms above the ground, and for a jump from them
    Walker walker(area, Walker::byALeap);
    const engine::CellRange range = ground.CellBounds();
    for (int x = range.min.x; x < range.max.x; ++x) {
      // Boards may lie above the highest ground tile, so the search goes ten rows further up. A
      // board higher than that would be ignored. Both maps are asked for the same cell and share
      // the rectangle that is computed from the ground, so their grids must coincide.
      for (int y = range.min.y; y < range.max.y + 10; ++y) {
        const engine::Rect cell = CellIn(ground, {x, y});
        if (ground.TileAt({x, y})) walker.AddGround(engine::Convex::Box(cell));
        if (boards.TileAt({x, y})) walker.AddBoard(cell);
      }
    }
    // Ground, boards and lifts must all be known to the walker before the walk starts, because
    // they decide which points it can mark.
    walker.AddLifts(place);
    walker.WalkFrom(place.Find(start)->Position() + engine::Vector2{0, 8});
    return walker;
  }
  static bool HasReached(Walker& walker, const engine::SceneObject& thing) {
    // The box stands on the thing's position: for a thing at (100, 40) it spans 92 to 108 across
    // and 40 to 56 upwards. Its center is raised by 8, just like the point from which the walk
    // starts.
    return walker.Reaches(
        engine::Rect::FromCenter(thing.Position() + engine::Vector2{0, 8}, {16, 16}));
  }
};

TEST_F(Workings, EveryLayoutCanBeWalkedThrough) {
  std::set<std::string> layouts;
  for (int round = 0; round < engine::Rounds(20); ++round) {
    engine::SceneObject& place = Make();
    Walker walker = WalkFrom(place, "RoadStone");
    std::string layout;
    std::set<std::string> missed;
    std::map<std::string, int> found;
    for (const auto* generator : place.GetAllInChildren<LocationGenerator>(true)) {
      for (const engine::SceneObject* piece : generator->Object().Children()) {
        for (const engine::SceneObject* thing : piece->Children()) {
          // One letter per thing keeps the text short, but "Tap" and "ToTown" both become T.
          // Layouts that differ only in such names count as the same, so the set never holds more
          // entries than there are different layouts.
          layout += thing->name[0];
          static const std::set<std::string> wanted{"Brake", "SecondBrake", "Tap",   "SecondTap",
                                                    "Lever", "InkBarrel",   "Chest", "ToTown"};
          if (!wanted.contains(thing->name)) continue;
          // Counts the thing before its reachability is checked, so a thing that can't be reached
          // shows up in "missed" without also disturbing the counts below.
          ++found[thing->name];
          if (!HasReached(walker, *thing)) missed.insert(thing->name);
        }
      }
    }
    EXPECT_THAT(missed, testing::IsEmpty()) << layout;
    // Each layout must contain the objects that quests need.
    EXPECT_EQ(found["Brake"] + found["SecondBrake"], 3);
    // Either name may supply the three, for example two "Tap" and one "SecondTap". A name that
    // never occurred counts as 0, because operator[] creates the entry.
    EXPECT_EQ(found["Tap"] + found["SecondTap"], 3);
    EXPECT_EQ(found["InkBarrel"], 3);
    EXPECT_EQ(found["ToTown"], 1);
    layouts.insert(layout);
    place.Destroy();
    app.Frame(0.02, false);
  }
  // At least 16 different texts are needed, so Rounds(20) must not return less than 16.
  EXPECT_GT(layouts.size(), 15u) << "layouts must differ between visits";
}

TEST_F(Workings, EveryLayoutOfAMapsLocationCanBeWalkedThrough) {
  for (const char* lands :
       {"field_and_crypt", "wood_and_field", "crypt_and_wood", "mine_and_crypt", "wood_and_mine"}) {
    for (int round = 0; round < engine::Rounds(8); ++round) {
      engine::SceneObject& place = Make("locations/unwritten/" + std::string(lands));
      Walker walker = WalkFrom(place, "Start");
      std::string layout;
      std::set<std::string> missed;
      for (const auto* generator : place.GetAllInChildren<LocationGenerator>(true)) {
        for (const engine::SceneObject* piece : generator->Object().Children()) {
          for (const engine::SceneObject* thing : piece->Children()) {
            // Whole names are needed here, unlike in the test above, because the check for
            // "WayHome" below searches this text.
            layout += thing->name + ' ';
            const bool isChest = thing->name == "Chest" || thing->name == "Hoard";
            if (!isChest && thing->name != "WayHome" && thing->name != "Signpost") continue;
            if (HasReached(walker, *thing)) continue;
            // The name of the piece's first child tells in which piece the thing lies. The call of
            // front() is valid, as the loop is just visiting a child of this piece.
            missed.insert(thing->name + " behind " + piece->Children().front()->name);
          }
        }
      }
      EXPECT_THAT(missed, testing::IsEmpty()) << lands << ": " << layout;
      // This asks for at least one "WayHome", not for exactly one. Without it, a layout that has
      // no way home would pass, since only things that exist can be missed.
      EXPECT_THAT(layout, testing::HasSubstr("WayHome"));
      place.Destroy();
      app.Frame(0.02, false);
    }
  }
}

}  // namespace
}  // namespace game
