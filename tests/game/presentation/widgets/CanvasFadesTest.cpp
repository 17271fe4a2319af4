/*
 * Checks that fades reach their end at the right time, can be interrupted, and call back when they
 * should. Each test builds a transparent panel with one kind of fade, starts it, and reads the
 * opacity from the CanvasGroup on the same object after a number of frames.
 */
#include "engine/canvas/CanvasGroup.h"
#include "game/presentation/widgets/fades/CanvasFades.h"
#include "game/presentation/widgets/fades/ScreenFade.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

// The fades are measured in frames of 1/60 s, not in the 0.02 s frames of the test world.
constexpr double frameSeconds = 1.0 / 60;

struct FadesTest : InterfaceTest {
  // The name is the class name of T as content writes it, so both must denote the same component.
  template <class T>
  T& Panel(const std::string& name) {
    return Build<T>(R"({"components": {"Image": {}, "CanvasGroup": {"alpha": 0}, ")" + name +
                    R"(": {"canvasGroup": "."}}})");
  }
  static float Alpha(const engine::Component& of) {
    return of.Object().Get<engine::CanvasGroup>()->Alpha();
  }
};

TEST_F(FadesTest, TheScreenIsCoveredAndUncoveredWhileTheGameIsPaused) {
  auto& fade = Panel<ScreenFade>("ScreenFade");
  world.clock.SetScale(0);
  int covered = 0;
  fade.StartFadeIn([&] { ++covered; });
  world.Frames(16, frameSeconds);
  EXPECT_LT(Alpha(fade), 1);
  EXPECT_EQ(covered, 0);
  // The panel is opaque after 17 frames, but the callback comes later, so a fully covered frame
  // can be shown first.
  world.Frames(1, frameSeconds);
  EXPECT_EQ(Alpha(fade), 1);
  EXPECT_EQ(covered, 0);
  world.Frames(2, frameSeconds);
  EXPECT_EQ(covered, 1);
  fade.StartFadeOut();
  world.Frames(10, frameSeconds);
  // A new fade begins with the current opacity, and the panel stays active.
  float left = Alpha(fade);
  EXPECT_LT(left, 0.5f);
  fade.StartFadeIn();
  EXPECT_EQ(Alpha(fade), left);
  world.Frames(30, frameSeconds);
  EXPECT_EQ(Alpha(fade), 1);
  fade.StartFadeOut();
  world.Frames(30, frameSeconds);
  EXPECT_FALSE(fade.Object().IsActive());
  // The second fade in has no callback, and it must not repeat the first one.
  EXPECT_EQ(covered, 1);
}

TEST_F(FadesTest, OnlyTheLastTimedFadeCallsBack) {
  auto& fade = Panel<FadeUIScaled>("FadeUIScaled");
  int ended = 0;
  // Adding 100 makes a wrong call from the replaced fade visible in the sum.
  fade.StartFadeIn(0.5f, [&] { ended += 100; });
  world.Frames(10, frameSeconds);
  fade.StartFadeOut(0.5f, [&] { ++ended; });
  // The fade out takes its full 0.5 s, or 30 frames, though it begins at partial opacity: 29
  // frames aren't enough, 31 are.
  world.Frames(29, frameSeconds);
  EXPECT_GT(Alpha(fade), 0);
  world.Frames(2, frameSeconds);
  EXPECT_EQ(Alpha(fade), 0);
  EXPECT_EQ(ended, 1);
}

TEST_F(FadesTest, ARunningFadeCanChangeItsDirection) {
  auto& fade = Panel<AsyncAlphaChanger>("AsyncAlphaChanger");
  fade.Reveal();
  world.Frames(30, frameSeconds);
  EXPECT_NEAR(Alpha(fade), 0.5f, 0.02f);
  fade.Hide();
  // A full fade takes one second, so the way back from 0.5 needs only about 30 frames.
  world.Frames(32, frameSeconds);
  EXPECT_EQ(Alpha(fade), 0);

  fade.Reveal();
  fade.Object().SetActive(false);
  world.Frames(62, frameSeconds);
  EXPECT_EQ(Alpha(fade), 1) << "the fade goes on while its object is inactive";
}

}  // namespace
}  // namespace game
