#include "engine/object/Geometry.h"

namespace engine {

TEST(Transform2D, NestsMirrorsAndInverts) {
  Transform2D parent = Transform2D::From({10, 0}, 90, {-2, 1});
  Transform2D child = Transform2D::From({3, 4}, 0, {1, 1});
  Vector2 world = (parent * child).Point({1, 0});
  // The parent mirrors and doubles its own x axis. That axis points up in the world, since the
  // parent is turned by 90°.
  EXPECT_NEAR(world.x, 6, 1e-5);
  EXPECT_NEAR(world.y, -8, 1e-5);
  EXPECT_NEAR(parent.ToLocal(world).x, 4, 1e-5);
  EXPECT_NEAR(parent.ToLocal(world).y, 4, 1e-5);
}

TEST(Transform2D, AScaleOfZeroCausesNoDivisionByZero) {
  Transform2D flat = Transform2D::From({5, 5}, 0, {0, 2});
  EXPECT_EQ(flat.ToLocal({9, 9}), (Vector2{0, 2}));
}

}  // namespace engine
