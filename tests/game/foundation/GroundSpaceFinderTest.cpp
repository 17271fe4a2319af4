/*
 * Tests where points for shots and landings are laid out around a start, and how each of them is
 * moved to or out of the ground, followed by the grid and the weighted ranges. The fixture gives
 * each test its own physics world, into which Ground puts boxes given by their center and full
 * size.
 */
#include "engine/device/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/foundation/GridSnapper.h"
#include "game/foundation/GroundSpaceFinder.h"
#include "game/foundation/RandomRange.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::Vector2;
using Points = std::vector<Vector2>;

struct GroundSpaceFinderTest : testing::Test {
  engine::TestWorld world;
  engine::Physics& physics = world.Add<engine::Physics>();
  GroundSpaceFinder finder{engine::Physics::Mask(0), DirectionPreferenceY::Both, 30, 10};

  void Ground(Vector2 center, Vector2 size) {
    engine::SceneObject& ground = world.scene.Create("ground");
    ground.SetPosition(center);
    ground.Add<engine::BoxCollider>([&](engine::BoxCollider& box) { box.SetSize(size); });
  }
};

TEST_F(GroundSpaceFinderTest, LaysPointsBesideTheStart) {
  // Starts at x = 1 and goes left: the first point is 5 away, at -4, and the others follow 5
  // apart. The height doesn't change.
  EXPECT_EQ(finder.GetFirePoints({1, 2}, -1, 3, 5, 5), (Points{{-4, 2}, {-9, 2}, {-14, 2}}));
  // Points come in pairs, one for each side. Five make two pairs and the odd one is dropped, so
  // asking for one gives none.
  EXPECT_EQ(finder.GetFirePointsBothDirections({0, 0}, 5, 10, 20),
            (Points{{10, 0}, {-10, 0}, {30, 0}, {-30, 0}}));
  EXPECT_TRUE(finder.GetFirePointsBothDirections({0, 0}, 1, 10, 20).empty());
}

TEST_F(GroundSpaceFinderTest, FindsTheGroundNearEachPoint) {
  Ground({0, -60}, {100, 20});     // below the point
  Ground({100, 0}, {20, 40});      // around the point
  Ground({200, 0}, {20, 700});     // too high to move the point out of it
  Ground({300, -250}, {100, 20});  // too deep for the ray
  Ground({400, 100}, {100, 20});   // only above the point
  Points found;
  // The five points lie at x = 0, 100, 200, 300 and 400, one for each box. Those at 200 and 300
  // find no place and are left out, so found has fewer entries than were asked for.
  finder.GetPoints({0, 0}, 1, 5, 0, 100, found);
  ASSERT_EQ(found.size(), 3u);
  // The upper edge of the first box: its center at -60 plus half its height of 20.
  EXPECT_NEAR(found[0].y, -50, 0.1f);
  EXPECT_NEAR(found[1].x, 100, 0.1f);
  EXPECT_NEAR(found[1].y, -20, 0.1f);  // the lower edge, since there is no other ground below
  // The lower edge of the last box, 100 - 10, as it lies wholly above the point.
  EXPECT_NEAR(found[2].y, 90, 0.1f);
}

TEST_F(GroundSpaceFinderTest, MovesPointsTheWayThatIsPreferred) {
  Ground({0, 15}, {100, 60});  // reaches from y = -15 to y = 45
  auto moved = [](DirectionPreferenceY preference) {
    GroundSpaceFinder finder(engine::Physics::Mask(0), preference, 30, 5);
    return finder.GetFirePoints({0, 0}, 1, 1, 0, 0).at(0).y;
  };
  // One step of 30 down is enough to get out, while up takes two.
  EXPECT_EQ(moved(DirectionPreferenceY::Both), -30);
  EXPECT_EQ(moved(DirectionPreferenceY::Down), -30);
  EXPECT_EQ(moved(DirectionPreferenceY::Up), 60);  // 30 would still be inside the ground
}

TEST(GridSnapper, HalvesGoToTheEvenLine) {
  // 7.5 / 5 = 1.5 goes to 2 and gives 10. Below, 12.5 / 5 = 2.5 goes to 2 as well and 0.5 goes to
  // 0.
  EXPECT_EQ(SnapToGrid({7.5f, -7.5f}, 5), (Vector2{10, -10}));
  EXPECT_EQ(SnapToGrid({12.5f, 2.5f}, 5), (Vector2{10, 0}));
  // The grid is shifted by 1: (4 - 1) / 2 = 1.5 goes to 2, and 2 * 2 + 1 = 5.
  EXPECT_EQ(SnapToGrid({4, 4}, 2, {1, 1}), (Vector2{5, 5}));
}

TEST(RandomRange, ChoosesByWeightAndLeavesTheUpperEndOut) {
  const IntRange ranges[] = {{0, 10, 60}, {11, 20, 55}, {21, 30, 50}};
  engine::SeededRandom random(5);
  int counts[3] = {};
  for (int i = 0; i < 16500; ++i) {
    int drawn = RandomRange::Range(random, ranges);
    // Must come before the count, since a drawn 30 would give the index 3, past the end of counts.
    ASSERT_TRUE(drawn != 10 && drawn != 20 && drawn != 30);
    ++counts[drawn / 10];
  }
  // The weights add up to 165, so each unit of weight stands for 100 of the 16,500 draws.
  EXPECT_NEAR(counts[0], 6000, 200);
  EXPECT_NEAR(counts[1], 5500, 200);
  EXPECT_THROW(RandomRange::Range({}), std::invalid_argument);
}

}  // namespace
}  // namespace game
