/*
 * Checks that a delayed call is still made when its object is deactivated before the time is up.
 * The Updater is created first, and the world then runs past the delay.
 */
#include "game/foundation/FrameHelpers.h"
#include "game/presentation/deprecated/DelayedCalls.h"
#include "tests/TestWorld.h"

namespace game {

TEST(CallInX, CallsEvenIfItsObjectIsDeactivated) {
  engine::TestWorld world;
  world.Make<Updater>();
  struct : engine::Tracked {
    int calls = 0;
    void Count() { ++calls; }
  } counter;
  engine::SceneObject& object = world.scene.Create("delayed");
  object.Add<CallInX>([&](CallInX& call) {
    call.time = 0.1f;
    call.action.Add(&counter, &decltype(counter)::Count);
  });
  object.SetActive(false);
  EXPECT_EQ(counter.calls, 0);
  world.Run(0.2);
  EXPECT_EQ(counter.calls, 1);
}

}  // namespace game
