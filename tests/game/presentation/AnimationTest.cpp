#include "tests/game/presentation/AnimationTest.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/content/Assets.h"
#include "tests/Templates.h"

namespace game {
namespace {

TEST_F(AnimationTest, PlaysThreePartsThenTheEndAction) {
  struct {
    AnimationEnd end;
    std::vector<int> shown;
    bool active, there;
  } cases[] = {
      {AnimationEnd::Loop, {0, 1, 2, 3, 2, 3}, true, true},
      {AnimationEnd::Stop, {0, 1, 2, 3, 4, -1}, true, true},
      {AnimationEnd::Freeze, {0, 1, 2, 3, 4, 4}, true, true},
      {AnimationEnd::Disable, {0, 1, 2, 3, 4, 4}, false, true},
      {AnimationEnd::Destroy, {0, 1, 2, 3, 4, 4}, false, false},
  };
  world.Frames(1);
  for (const auto& [end, shown, active, there] : cases) {
    engine::SceneObject& object = world.scene.Create("animated");
    engine::Ref<engine::SceneObject> known = &object;
    auto& own = object.Add<engine::SpriteRenderer>();
    object.Add<AnimatorSpriteRenderer>([&](AnimatorSpriteRenderer& animator) {
      animator.SpriteRenderer = &own;
      animator.FPS = 5;
      animator.SetSpeed(2);
      animator.EndAction = end;
      animator.StartAnimation = {frames[0], frames[1]};
      animator.Animations = {{frames[2], frames[3]}};
      animator.EndAnimation = {frames[4]};
    });
    // How many frames to wait before each check. Each check then falls into the middle of the time
    // for which a sprite is shown.
    const int waits[] = {2, 4, 4, 5, 5, 5};
    for (std::size_t i = 0; i < shown.size(); ++i) {
      world.Frames(waits[i]);
      if (!known) break;
      auto sprite = std::find(frames.begin(), frames.end(), own.Sprite());
      int index = sprite == frames.end() ? -1 : static_cast<int>(sprite - frames.begin());
      EXPECT_EQ(index, shown[i]) << engine::NameOf(end) << ", look " << i;
    }
    EXPECT_EQ(bool(known), there) << engine::NameOf(end);
    EXPECT_EQ(known && known->ActiveSelf(), active) << engine::NameOf(end);
  }
}

// This loop shows its only sprite for less time than a frame takes. The animator must still wait
// for the next frame after each round: otherwise the game would hang.
TEST_F(AnimationTest, ALoopMayBeShorterThanAFrameOfTheGame) {
  renderer.Object().Add<AnimatorSpriteRenderer>([&](AnimatorSpriteRenderer& animator) {
    animator.SpriteRenderer = &renderer;
    animator.Animations = {{frames[3]}};
  });
  EXPECT_EQ(ShownIn(3, 0.05), (std::vector{3, 3, 3}));
}

TEST_F(AnimationTest, OpacityFollowsACurveInRealTime) {
  world.Add<engine::Canvases>();
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  auto& image = *engine::MakeTemplate(R"({"components": {"Image": {}, "OpacityAnimatorImage": {
                     "image": ".", "curve": [[0, 0], [1, 1]], "duration": 2}}})")
                     .Create()
                     .Get<engine::Image>();
  world.Run(1);
  EXPECT_NEAR(image.Color().a, 0.5f, 0.001f);
  world.clock.SetScale(0);
  world.Run(0.5);
  EXPECT_NEAR(image.Color().a, 0.75f, 0.001f);
  image.Object().SetActive(false);
  world.Run(0.5);
  image.Object().SetActive(true);
  world.Run(1);
  EXPECT_NEAR(image.Color().a, 0.25f, 0.02f);
}

}  // namespace
}  // namespace game
