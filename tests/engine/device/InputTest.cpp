/*
 * Pushes made-up events into Input and checks what it reports after the next frame. Events pushed
 * between two frames count together, so each test alternates between pushing and running a frame.
 * Touches, movements and key presses are all read in this way.
 */
#include "engine/device/Input.h"
#include "tests/TestWorld.h"

namespace engine {
namespace {

struct InputTest : testing::Test {
  TestWorld world;
  Input& input = world.Add<Input>();

  void Finger(InputEvent::Kind kind, int finger, Vector2 position) {
    InputEvent event;
    event.kind = kind;
    event.finger = finger;
    event.position = position;
    input.Push(event);
  }
  void Turn(InputEvent::Kind kind, Key key) {
    InputEvent event;
    event.kind = kind;
    event.key = key;
    input.Push(event);
  }
};

TEST_F(InputTest, FingersSayHowFarTheyMovedInTheFrame) {
  using enum InputEvent::Kind;
  // The mouse moves without a pressed button, so it is no touch.
  Finger(FingerMove, InputEvent::mouse, {5, 5});
  Finger(FingerDown, 1, {10, 10});
  Finger(FingerDown, 2, {100, 10});
  world.Frame(0);
  ASSERT_EQ(input.Touches().size(), 2u);
  // Both moves fall into one frame, so they add up: from 10 over 12 to 15 is 5, not just the last
  // 3.
  Finger(FingerMove, 1, {12, 10});
  Finger(FingerMove, 1, {15, 10});
  world.Frame(0);
  EXPECT_EQ(input.Touches()[0].movement, Vector2(5, 0));
  EXPECT_EQ(input.Touches()[1].movement, Vector2(0, 0));
  Finger(FingerUp, 1, {15, 10});
  world.Frame(0);
  ASSERT_EQ(input.Touches().size(), 1u);
  EXPECT_EQ(input.Touches()[0].finger, 2);
}

TEST_F(InputTest, KeysThatAreTakenAwayAreNotStuck) {
  using enum InputEvent::Kind;
  Turn(KeyDown, Key::W);
  world.Frame(0);
  EXPECT_TRUE(input.WasPressed(Key::W) && input.IsHeld(Key::W));
  // No event came in this frame, so the key is still held but no longer newly pressed.
  world.Frame(0);
  EXPECT_TRUE(!input.WasPressed(Key::W) && input.IsHeld(Key::W));
  // No KeyUp follows, so the loss of focus alone has to release the key.
  InputEvent lost;
  lost.kind = FocusLost;
  input.Push(lost);
  world.Frame(0);
  EXPECT_FALSE(input.IsHeld(Key::W));
}

}  // namespace
}  // namespace engine
