/*
 * Checks buttons, a draggable element and a delayed event by sending them pointer input or direct
 * calls. Each test builds its element from JSON, attaches a listener that records what it hears,
 * and compares the record after some frames. The clock is paused in some cases to tell game time
 * from real time.
 */
#include "engine/canvas/Image.h"
#include "game/presentation/deprecated/ButtonWithEvents.h"
#include "game/presentation/deprecated/StatButton.h"
#include "game/presentation/widgets/buttons/Dragger.h"
#include "game/presentation/widgets/buttons/EventRelays.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

TEST_F(InterfaceTest, AStatButtonRepeatsItsClickWhileHeld) {
  struct {
    bool interactable;
    // Holding for 0.5 s gives one click, and holding for 0.8 s gives five more.
    int frames;  // each frame lasts 0.02 s
    int clicks;
  } cases[] = {{true, 25, 1}, {true, 40, 6}, {false, 40, 0}};
  for (const auto& [interactable, frames, clicks] : cases) {
    auto& button = Build<StatButton>(R"({"components": {"Image": {}, "StatButton": {}}})");
    // The repetition must go on while the game is paused.
    world.clock.SetScale(0);
    button.SetInteractable(interactable);
    struct : engine::Tracked {
      int count = 0;
      void Hear() { ++count; }
    } heard;
    button.Clicked.Add(&heard, &decltype(heard)::Hear);
    pointers.Press(1, {500, 250});
    world.Frames(frames);
    pointers.Release(1, {500, 250});
    // These extra frames would reveal clicks that go on after the release.
    world.Frames(20);
    EXPECT_EQ(heard.count, clicks) << frames;
    // The next case presses the same point, so the old button must not be in its way.
    button.Object().SetActive(false);
  }
}

TEST_F(InterfaceTest, ButtonsRaiseEventsWhenTheyBecomeInteractable) {
  auto& button = Build<ButtonWithEvents>(
      R"({"components": {"Image": {}, "Button": {}, "ButtonWithEvents": {"button": "."}}})");
  Log log;
  button.onBecameInteractive.Add(&log, &Log::On);
  button.onBecameNonInteractive.Add(&log, &Log::Off);
  // The button begins interactable, so the first true and the second false change nothing and
  // raise no event.
  for (bool value : {true, false, false, true}) button.SetInteractable(value);
  EXPECT_EQ(log.text, "off on ");
}

TEST_F(InterfaceTest, ADraggedElementKeepsItsPlaceUnderTheFinger) {
  auto& dragger = Build<Dragger>(R"({"components": {"Image": {}, "Dragger": {}}})");
  engine::Vector2 start = dragger.Object().Position();
  pointers.Press(1, start + engine::Vector2{10, 5});
  pointers.Move(1, start + engine::Vector2{60, 5});
  EXPECT_TRUE(dragger.isDragged);
  // The finger moved by {50, 0}, and so does the element. Its center doesn't jump to the finger,
  // which took hold {10, 5} away from it.
  EXPECT_EQ(dragger.Object().Position(), start + (engine::Vector2{50, 0}));
  pointers.Release(1, start);
  EXPECT_FALSE(dragger.isDragged);
}

TEST_F(InterfaceTest, DelayedEventsFollowTheirClock) {
  // A scaled delay of 0 raises the event within Invoke, even when paused, while a longer one waits
  // for game time. An unscaled delay passes during a pause, but even with 0 it doesn't end within
  // Invoke.
  struct {
    const char* fields;
    bool paused;
    const char* atOnce;
    const char* later;
  } cases[] = {
      {R"("delay": 0)", true, "on ", "on "},
      {R"("delay": 0.1)", true, "", ""},
      {R"("delay": 0.1)", false, "", "on "},
      {R"("delay": 0.1, "updateMode": "Unscaled")", true, "", "on "},
      {R"("delay": 0, "updateMode": "Unscaled")", true, "", "on "},
  };
  for (const auto& each : cases) {
    auto& relay = Build<EngineEventComponentDelayed>(
        std::string(R"({"components": {"EngineEventComponentDelayed": {)") + each.fields + "}}}");
    Log log;
    relay.engineEvent.Add(&log, &Log::On);
    world.clock.SetScale(each.paused ? 0 : 1);
    relay.Invoke();
    EXPECT_EQ(log.text, each.atOnce) << each.fields;
    // Ten frames are 0.2 s, longer than the longest delay of 0.1 s.
    world.Frames(10);
    EXPECT_EQ(log.text, each.later) << each.fields;
  }
}

}  // namespace
}  // namespace game
