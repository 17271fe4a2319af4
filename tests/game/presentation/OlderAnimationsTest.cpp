/*
 * Checks the older components that animate sprites frame by frame or change an opacity along a
 * curve. The tests step the world by fixed times and compare the indices of the sprites on a
 * shared renderer with expected rows. Sprites 0 to 3 belong to one animation and the rest to
 * another, so an index also tells which animation is playing. Callbacks at the end of an animation
 * link one animation to the next, so the tests also check when they are called and when not.
 */
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/content/Assets.h"
#include "game/presentation/deprecated/FrameAnimator.h"
#include "game/presentation/deprecated/FrameAnimatorV2.h"
#include "game/presentation/deprecated/PrivateAnimators.h"
#include "tests/Templates.h"
#include "tests/game/presentation/AnimationTest.h"

namespace game {
namespace {

struct OlderAnimationsTest : AnimationTest {
  OlderAnimationsTest() {
    four.frames = {frames.begin(), frames.begin() + 4};
    two.frames = {frames.begin() + 4, frames.end()};
  }

  FrameAnimation four;
  FrameAnimation two;
};

TEST_F(OlderAnimationsTest, FrameAnimationsKeepTimeAndTheirLastFrame) {
  auto& animator = renderer.Object().Add<FrameSpriteRendererAnimatorV2>();
  animator.PlayAnimation(&four);
  EXPECT_EQ(Shown(), 0);
  // A sprite lasts 0.125 seconds, so the first step of 0.25 leads to sprite 2. The second step
  // reaches the end at 4 * 0.125 = 0.5 seconds, and the sprite that was shown last stays. Sprite 3
  // is skipped.
  EXPECT_EQ(ShownIn(3, 0.25), (std::vector{2, 2, 2}));
  EXPECT_FALSE(animator.Enabled());

  animator.PlayAnimationLooped(&four);
  EXPECT_EQ(ShownIn(6, 0.125), (std::vector{1, 2, 3, 0, 1, 2}));

  // If another animation replaces the current one, the callback of the current one is never called.
  // A callback may start the next animation.
  int ends = 0;
  animator.PlayAnimation(&four, [&] { ends += 100; });
  animator.PlayAnimation(&two, [&] {
    ++ends;
    animator.PlayAnimation(&four);
  });
  // The second animation starts with 4, shows 5 after one step and ends after two. Its callback
  // starts the other animation in the same step, so 0 appears without a gap, followed by 1.
  EXPECT_EQ(ShownIn(3, 0.125), (std::vector{5, 0, 1}));
  // The replaced callback would have added 100.
  EXPECT_EQ(ends, 1);
}

TEST_F(OlderAnimationsTest, AnIntroLeadsIntoALoop) {
  auto& animator = renderer.Object().Add<FrameSpriteRendererAnimatorV2>();
  auto& player = renderer.Object().Add<StartAndLoop>();
  player.animator = &animator;
  player.startAnimation = &two;
  player.loopAnimation = &four;
  player.Play();
  EXPECT_EQ(Shown(), 4);
  // The intro plays once as 4 and 5, and the loop begins in the very step in which the intro ends.
  EXPECT_EQ(ShownIn(6, 0.125), (std::vector{5, 0, 1, 2, 3, 0}));
}

TEST_F(OlderAnimationsTest, NowAndThenAnotherAnimationComesBetween) {
  auto& animator = renderer.Object().Add<FrameSpriteRendererAnimatorV2>();
  renderer.Object().Add<RandomAnimationSetter>([&](RandomAnimationSetter& setter) {
    setter.animator = &animator;
    setter.baseAnimation = &four;
    setter.randomAnimations = {{1, &two}};
    // Equal limits leave no room for chance. Three waits of 0.9 seconds and two interludes of 2 *
    // 0.125 = 0.25 take 2.7 + 0.5 = 3.2 seconds, so the 60 steps of 0.05, which are 3 seconds,
    // contain only two interludes.
    setter.frequencyMin = setter.frequencyMax = 0.9f;
  });
  std::vector<int> shown = ShownIn(60, 0.05);
  int others = 0;
  // Counts only the changes from the base animation to the other one, since an interlude fills
  // several steps.
  for (std::size_t i = 1; i < shown.size(); ++i) others += shown[i] >= 4 && shown[i - 1] < 4;
  EXPECT_EQ(others, 2);
}

TEST_F(OlderAnimationsTest, TheOlderAnimatorHasASpeedAndEndsWhenSwitchedOff) {
  auto& animator = renderer.Object().Add<FrameSpriteRendererAnimator>();
  animator.spriteRenderer = &renderer;
  animator.speed = 2;
  int ends = 0;
  animator.PlayAnimation(&four, [&] { ++ends; });
  EXPECT_EQ(ShownIn(9, 0.022), (std::vector{0, 0, 1, 1, 2, 2, 3, 3, 3}));
  // After nine steps the last sprite is still on display and the callback is due. It comes with
  // the tenth step.
  EXPECT_EQ(ends, 0);
  world.Frames(1, 0.022);
  EXPECT_EQ(ends, 1);
  animator.PlayAnimation(&four, [&] { ++ends; });
  // Switching the animator off counts as the end of the animation, so the callback is called here
  // as well.
  animator.SetEnabled(false);
  world.Frames(2);
  EXPECT_EQ(ends, 2);
}

// This loop shows its only sprite for less time than a frame takes. The animator must still wait
// for the next frame after each round: otherwise the game would hang.
TEST_F(OlderAnimationsTest, ALoopMayBeShorterThanAFrameOfTheGame) {
  auto& older = renderer.Object().Add<FrameSpriteRendererAnimator>();
  older.spriteRenderer = &renderer;
  older.speed = 100;
  older.PlayAnimationLooped(&two);
  EXPECT_EQ(ShownIn(2, 0.05), (std::vector{5, 5}));
  auto& player = renderer.Object().Add<PlayRandomAmimationLooped>();
  player.animator = &older;
  player.animations = {&two};
  player.Play();
  // The same must hold when PlayRandomAmimationLooped drives the animator.
  EXPECT_EQ(ShownIn(2, 0.05), (std::vector{5, 5}));
  older.SetEnabled(false);
  // Nothing is compared after this. The test passes if the three frames return although the
  // animator was switched off during a loop.
  world.Frames(3);
}

TEST_F(OlderAnimationsTest, PlainRowsOfFrames) {
  auto& row =
      renderer.Object().Add<PrivateAnimatorNoCulling>([&](PrivateAnimatorNoCulling& animator) {
        animator.SpriteRenderer = &renderer;
        animator.Frames = {frames[0], frames[1], frames[2]};
      });
  // Each frame of the game moves on by one sprite at most, even if it lasts longer than a sprite.
  EXPECT_EQ(ShownIn(5, 0.24), (std::vector{1, 2, 0, 1, 2}));
  row.Rebind();
  EXPECT_EQ(Shown(), 0);
  // Both animators write to the same renderer, so the first must be gone before the second is
  // added.
  row.Destroy();
  world.Frames(1);

  auto& kept = renderer.Object().Add<PrivateAnimatorOld>([&](PrivateAnimatorOld& animator) {
    animator.SpriteRenderer = &renderer;
    animator.Frames = {frames[0], frames[1], frames[2]};
  });
  // Unlike the animator above, this one can move on by more than one sprite in a frame: the last
  // step leads from 0 to 2.
  EXPECT_EQ(ShownIn(3, 0.24), (std::vector{2, 0, 2}));
  kept.SetAnim({frames[4], frames[5]}, 10);
  EXPECT_EQ(ShownIn(2, 0.24), (std::vector{4, 4}));
}

// Animators without sprites change nothing on the renderer, but DestroyOnEnd still destroys their
// objects.
TEST_F(OlderAnimationsTest, RowsWithoutFrames) {
  renderer.SetSprite(frames[0]);
  // The two animators are set up by a generic lambda, which only needs a member called
  // SpriteRenderer.
  auto setUp = [this](auto& animator) { animator.SpriteRenderer = &renderer; };
  // A Ref becomes empty when its component is destroyed, which the last check relies on. A plain
  // pointer would dangle.
  engine::Ref row(&world.scene.Create("row").Add<PrivateAnimatorNoCulling>(setUp));
  engine::Ref old(&world.scene.Create("old").Add<PrivateAnimatorOld>(setUp));
  world.Run(0.5);
  EXPECT_EQ(Shown(), 0);
  row->DestroyOnEnd = old->DestroyOnEnd = true;
  world.Run(0.5);
  EXPECT_FALSE(row || old);
}

TEST_F(OlderAnimationsTest, OpacityFollowsACurve) {
  world.Add<engine::Canvases>();
  world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  auto make = [](const std::string& components) -> engine::SceneObject& {
    return engine::MakeTemplate(R"({"components": {)" + components + "}}").Create();
  };
  // The curve is a straight line from 0 to 1 over 2 seconds, so the opacity is 0.5 after one
  // second.
  const std::string curve = R"("curve": [[0, 0], [1, 1]], "duration": 2)";
  auto& sprite =
      *make(R"("SpriteRenderer": {}, "OpacityAnimatorSpriteRenderer": {"spriteRenderer": ".", )" +
            curve + "}")
           .Get<engine::SpriteRenderer>();
  world.Run(1);
  EXPECT_NEAR(sprite.color.a, 0.5f, 0.001f);
  world.clock.SetScale(0);
  world.Run(0.5);
  EXPECT_NEAR(sprite.color.a, 0.5f, 0.001f);

  // Images with the same seed always have the same opacity, no matter when they were created.
  engine::Image* synced[3];
  // The clock still stands at scale 0, so only unscaled time lets these images change. The seeds
  // are i / 2 = 0, 0 and 1: the first two images must agree although they were created 0.3 seconds
  // apart, and the third must differ.
  for (int i = 0; i < 3; ++i) {
    synced[i] =
        make(
            R"("Image": {}, "SyncedOpacityAnimatorImage": {"image": ".", "timeScale": "Unscaled", "seed": )" +
            std::to_string(i / 2) + ", " + curve + "}")
            .Get<engine::Image>();
    world.Run(0.3);
  }
  EXPECT_EQ(synced[0]->Color().a, synced[1]->Color().a);
  EXPECT_NE(synced[0]->Color().a, synced[2]->Color().a);
}

}  // namespace
}  // namespace game
