#include "tests/engine/physics/PhysicsTest.h"

namespace engine {
namespace {

std::string Names(const std::vector<Collider*>& colliders) {
  std::string names;
  for (Collider* collider : colliders) names += collider->Object().name + " ";
  return names;
}

std::string Names(const std::vector<RayHit>& hits) {
  std::string names;
  for (const RayHit& hit : hits) {
    names += hit.collider->Object().name + "@" + std::to_string(std::lround(hit.distance)) + " ";
  }
  return names;
}

}  // namespace

TEST_F(PhysicsTest, QueriesAreExactAndInOrder) {
  MakeBox("far", {100, 0}, {10, 10});
  MakeBox("around", {0, 0}, {20, 20});
  MakeBox("near", {40, 0}, {10, 10}).Object().SetLayer(8);
  MakeBox("zone", {60, 0}, {10, 10}, true);
  EXPECT_EQ(Names(physics.RayCast({0, 0}, {2, 0}, 150)), "around@0 near@35 zone@55 far@95 ");
  EXPECT_EQ(Names(physics.RayCast({0, 0}, {1, 0}, 94.9f, Physics::Mask(0), Triggers::Skip)),
            "around@0 ");
  EXPECT_EQ(Names(physics.LineCast({150, 0}, {30, 0})), "far@45 zone@85 near@105 ");
  EXPECT_EQ(Names(physics.BoxCast({20, 6}, {4, 4}, {1, 0}, 100)), "near@13 zone@33 far@73 ");
  RayHit hit = physics.RayCast({40, 50}, {0, -1}, 100)[0];
  EXPECT_EQ(hit.point, (Vector2{40, 5}));
  EXPECT_EQ(hit.normal, (Vector2{0, 1}));

  // A line without length is a point. LineCast then finds the colliders that contain the point.
  EXPECT_EQ(Names(physics.LineCast({9.9f, 9.9f}, {9.9f, 9.9f})), "around@0 ");
  EXPECT_EQ(Names(physics.LineCast({10.1f, 0}, {10.1f, 0})), "");
  EXPECT_EQ(Names(physics.OverlapPoint({9.9f, 9.9f})), "around ");
  EXPECT_EQ(Names(physics.OverlapPoint({10.1f, 0})), "");
  EXPECT_EQ(Names(physics.OverlapCapsule({12, 17}, {10, 30})), "around ");
  // The corner of the capsule's bounding box lies inside of the collider "around", but the
  // capsule's round end doesn't touch it.
  EXPECT_EQ(Names(physics.OverlapCapsule({14, 24}, {10, 30})), "");
  EXPECT_EQ(Names(physics.OverlapBox({50, 0}, {100, 4})), "far around near zone ");

  // A horizontal capsule reaches farther to the side than a vertical one.
  EXPECT_EQ(Names(physics.OverlapCapsule({24, 0}, {30, 10}, CapsuleDirection::Horizontal)),
            "around near ");

  SceneObject& mirror = world.scene.Create("mirror");
  mirror.SetLocalScale({-2, 1});
  mirror.SetPosition({0, 200});
  auto& box = world.scene.Create("box", &mirror).Add<BoxCollider>();
  box.SetOffset({10, 0});
  box.SetSize({10, 10});
  EXPECT_EQ(box.Bounds(), (Rect{{-30, 195}, {-10, 205}}));
  EXPECT_EQ(box.ClosestPoint({0, 200}), (Vector2{-10, 200}));
  // Queries find a moved collider at once, without waiting for the next physics step.
  mirror.SetPosition({0, 300});
  EXPECT_EQ(Names(physics.OverlapPoint({-20, 300})), "box ");
  EXPECT_EQ(Names(physics.OverlapPoint({-20, 200})), "");
}

}  // namespace engine
