// Tests those parts of the HUD that show the state of a character or react to the player's fingers.
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/device/Window.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/status/Effect.h"
#include "game/ui/bars/EffectTranslation.h"
#include "game/ui/bars/ValueBar.h"
#include "game/ui/controls/MoveControls.h"
#include "game/ui/deprecated/ButtonStates.h"
#include "game/ui/deprecated/CursorScript.h"
#include "game/ui/deprecated/JoystickSkills.h"
#include "game/ui/deprecated/SidePanels.h"
#include "game/ui/layout/ImageSetClickArea.h"
#include "game/ui/messages/Messages.h"
#include "game/ui/skills/Aiming.h"
#include "game/ui/skills/CooldownShower.h"
#include "game/ui/skills/SkillButtons.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

// Each test builds just the element that it needs. In the JSON, "." stands for the object itself,
// and other names stand for its children.
struct HudTest : InterfaceTest {
  // Makes a message log with one row.
  const engine::SceneObject& BuildLog() {
    // The log owns a single row, so a second message has to wait until the first one is gone.
    return *Build<GameLogUI>(R"({"components": {"RectTransform": {}, "VerticalLayoutGroup": {},
        "GameLogUI": {"availableMessageUIs": ["Row"]}}, "children": [{"name": "Row", "components": {
          "RectTransform": {}, "CanvasGroup": {}, "LayoutElement": {}, "VerticalLayoutGroup": {},
          "FadeUIScaled": {"canvasGroup": "."},
          "GameMessageUI": {"layoutElement": ".", "fadeUI": ".", "icon": "Icon", "text": "Text"}},
        "children": [{"name": "Icon", "components": {"RectTransform": {}, "Image": {}}},
                     {"name": "Text", "components": {"RectTransform": {}, "Label": {}}}]}]})")
                .Object()
                .Find("Row");
  }
};

// A skill that throws in a straight line and can't be aimed downwards.
class Throw : public engine::Component, public IAimableSkill {
 public:
  float Force() const override { return 1000; }
  // Without gravity the path is a straight line, so the test can tell where its points must be.
  float Gravity() const override { return 0; }
  std::uint32_t LayerMask() const override { return engine::Physics::Mask(0); }
  const engine::SceneObject& SpawnPoint() const override { return Object(); }
  // Cuts off the downward part and leaves x as it is, without scaling the rest up to full length.
  // So (-0.6, -0.8) becomes (-0.6, 0).
  engine::Vector2 FilterInput(engine::Vector2 input) const override {
    return {input.x, std::max(input.y, 0.0f)};
  }
};

// A skill button that counts the fingers which hold it.
class HeldSlot : public SkillSlotUI {
 public:
  // Returns to 0 only if each press is matched by one release. A button that is pressed twice by
  // the same finger would show 2.
  int held = 0;
  void OnPointerDown(const engine::PointerEvent&) override { ++held; }
  void OnPointerUp(const engine::PointerEvent&) override { --held; }
  static void Describe(engine::Description<HeldSlot>& d) { d.Base<SkillSlotUI>(); }
};
// Makes the class known by its name, so that the JSON of a test can use it as a component.
ENGINE_CLASS(HeldSlot);

TEST_F(HudTest, AnElementFadesOutSomeTimeAfterItsLastReset) {
  auto& hider = Build<UIElementHider>(R"({"components": {"RectTransform": {}, "CanvasGroup": {},
      "UIElementHider": {"canvasGroup": ".", "delay": 1, "hideTime": 1}}})");
  const auto& group = *hider.Object().Get<engine::CanvasGroup>();
  EXPECT_EQ(group.Alpha(), 0);
  // The element stays for one second and then fades for another. So it is still opaque after 0.9
  // seconds, half faded after 1.5 and gone after 2.5.
  hider.ResetTimer();
  world.Run(0.9);
  EXPECT_EQ(group.Alpha(), 1);
  world.Run(0.6);
  EXPECT_NEAR(group.Alpha(), 0.5f, 0.1f);
  world.Run(1);
  EXPECT_EQ(group.Alpha(), 0);
}

TEST_F(HudTest, ABarShowsLossesAndGains) {
  auto& bar = Build<ValueBar>(R"({"components": {"RectTransform": {},
      "ValueBar": {"primaryFillImage": "Fill", "secondaryFillImage": "Trail"}}, "children": [
      {"name": "Trail", "components": {"RectTransform": {}, "Image": {"kind": "Filled"}}},
      {"name": "Fill", "components": {"RectTransform": {}, "Image": {"kind": "Filled"}}}]})");
  auto fill = [&bar](const char* name) {
    return bar.Object().Find(name)->Get<engine::Image>()->FillAmount();
  };
  constexpr double frame = 0.15;
  bar.SetCurrentFill(40, 100);
  world.Frame(frame);
  EXPECT_EQ(fill("Fill"), 0.4f);
  // After a loss the fill jumps to its new value at once, and the trail follows. The trail starts
  // at 1 and has 0.6 to go. In one frame it covers 2 * 0.15 of that, which is 0.18, and arrives at
  // 0.82.
  EXPECT_NEAR(fill("Trail"), 1 - 0.6f * 2 * 0.15f, 1e-5f);
  world.Frames(30, frame);
  EXPECT_EQ(fill("Trail"), 0.4f);
  // When the value grows, the bar shows slightly too much for one frame.
  bar.SetCurrentFill(50, 100);
  // After a gain it is the trail that jumps, and the fill follows in steps of 0.075: from 0.4 to
  // 0.475 and then to 0.55, which is past the goal. The next frame sets it to exactly 0.5.
  for (float expected : {0.475f, 0.55f, 0.5f}) {
    world.Frame(frame);
    EXPECT_NEAR(fill("Fill"), expected, 1e-5f);
    EXPECT_EQ(fill("Trail"), 0.5f);
  }
  // A maximum of zero must give an empty bar. Dividing zero by zero would give no usable number.
  bar.SetCurrentFill(0, 0);
  world.Frame(frame);
  EXPECT_EQ(fill("Fill"), 0);
}

TEST_F(HudTest, CooldownsShowWholeSecondsThenTenths) {
  // Halves are rounded to the even number, so 2.5 gives "2" but 3.5 gives "4". Whether tenths are
  // shown depends on the rounded value: 0.96 is already "1", while 0.94 is "0.9". A zero after the
  // point is left out, so 0.04 gives "0".
  const std::pair<float, const char*> cases[] = {{2.5f, "2"},  {3.5f, "4"},    {1.04f, "1"},
                                                 {0.96f, "1"}, {0.94f, "0.9"}, {0.04f, "0"}};
  for (auto [seconds, text] : cases) EXPECT_EQ(CooldownShower::GetString(seconds), text);
}

TEST_F(HudTest, AnEffectTellsHowLongItLasts) {
  auto& tile = Build<EffectTranslation>(R"({"components": {"RectTransform": {},
      "EffectTranslation": {"icon": "I", "background": "I", "frame": "I", "fill": "I",
        "currentDurationText": "T", "stacksText": "S"}}, "children": [
      {"name": "I", "components": {"RectTransform": {}, "Image": {}}},
      {"name": "T", "components": {"RectTransform": {}, "Label": {}}},
      {"name": "S", "components": {"RectTransform": {}, "Label": {}}}]})");
  // The seconds are rounded before the unit is chosen. So 59.5 becomes 60 and is shown as "1 min",
  // never as "60", while 58.5 is rounded to the even 58.
  const std::pair<float, const char*> cases[] = {
      {59.4f, "59"}, {59.5f, "1 min"}, {58.5f, "58"}, {119.5f, "2 min"}, {0, "0"}};
  for (auto [seconds, text] : cases) {
    Effect effect;
    effect.SetDuration(100).RefreshDuration();
    // Leaves exactly the wanted number of seconds. For 119.5 the removed amount is negative, so
    // the effect then lasts longer than the 100 seconds it was given.
    effect.RemoveDuration(effect.CurrentDuration() - seconds);
    tile.SetTranslation(&effect);
    EXPECT_EQ(TextOf(*tile.Object().Find("T")), text);
    EXPECT_EQ(TextOf(*tile.Object().Find("S")), "");
  }
  // Without an effect the tile must hide itself instead of showing the last one.
  tile.SetTranslation(nullptr);
  EXPECT_FALSE(tile.Object().IsActive());
}

TEST_F(HudTest, TheSliderFollowsItsThumb) {
  auto& slider = Build<SliderMove>(R"({"components": {
      "RectTransform": {"sizeDelta": [100, 50]}, "Image": {}, "SliderMove": {}}})");
  engine::Vector2 middle = slider.Object().Position();
  // Only the side of the finger counts, not its distance from the middle: 20 units to the right
  // already give the full 1.
  pointers.Press(1, middle + engine::Vector2{20, 0});
  EXPECT_EQ(slider.GetInputX(), 1);
  pointers.Move(1, middle - engine::Vector2{45, 0});
  EXPECT_EQ(slider.GetInputX(), -1);
  // A second finger takes over the slider. Releasing the first finger then changes nothing.
  pointers.Press(2, middle + engine::Vector2{20, 0});
  // Finger 1 was on the left and finger 2 is on the right, so the result must still be 1.
  pointers.Release(1, middle);
  EXPECT_EQ(slider.GetInputX(), 1);
  // If the slider is deactivated while a finger holds it, it forgets that finger.
  slider.Object().SetActive(false);
  slider.Object().SetActive(true);
  EXPECT_EQ(slider.GetInputX(), 0);
}

TEST_F(HudTest, AShortTapStillJumps) {
  auto& jump = Build<JumpButton>(R"({"components": {
      "RectTransform": {"sizeDelta": [50, 50]}, "Image": {}, "JumpButton": {}}})");
  // The finger is lifted before anybody asks for the input, so the button has to remember the tap.
  // It does so for more than 0.1 seconds, but for less than 0.2.
  Tap(jump.Object());
  EXPECT_EQ(jump.GetInputY(), 1);
  world.Run(0.1);
  EXPECT_EQ(jump.GetInputY(), 1) << "a tap just before landing counts, too";
  world.Run(0.1);
  EXPECT_EQ(jump.GetInputY(), 0);
  pointers.Press(1, jump.Object().Position());
  pointers.Press(2, jump.Object().Position());
  pointers.Release(1, {});
  jump.GetInputY();
  // By now the memory of a tap has run out, so the 1 can only come from the second finger, which
  // still holds the button. Once that finger is lifted, the input is 0 without any delay.
  world.Run(0.2);
  EXPECT_EQ(jump.GetInputY(), 1);
  pointers.Release(2, {});
  EXPECT_EQ(jump.GetInputY(), 0);
}

TEST_F(HudTest, TheJoystickRunsAtFullSpeedOrNotAtAll) {
  auto& stick = Build<JoystickMove>(R"({"components": {"RectTransform": {"sizeDelta": [100, 100]},
      "Image": {}, "JoystickMove": {"joystick": ".", "handler": "Knob"}},
      "children": [{"name": "Knob", "components": {"RectTransform": {}}}]})");
  engine::Vector2 middle = stick.Object().Position();
  // Takes the push as a fraction of the radius, which is 50. The wait of 0.2 seconds lets a
  // remembered upward push run out, so that one push can't affect the next result.
  auto push = [&](float x, float y) {
    pointers.Move(1, middle + engine::Vector2{x, y} * 50);
    world.Run(0.2);
    return stick.GetInput();
  };
  pointers.Press(1, middle);
  // Each axis is judged alone and gives a full step or nothing. Sideways 0.5 is enough and 0.1 is
  // not. Upwards 0.5 is enough, but 0.4 is not, so the hero doesn't jump when the thumb slips a
  // little while running.
  EXPECT_EQ(push(0.9f, 0.9f), engine::Vector2(1, 1));
  EXPECT_EQ(push(-0.5f, 0.4f), engine::Vector2(-1, 0));
  EXPECT_EQ(push(0.1f, 0.5f), engine::Vector2(0, 1));
  // If the finger moves far outside, the knob of the joystick stays on the edge.
  push(9, 0);
  EXPECT_NEAR(stick.Object().Find("Knob")->LocalPosition().x, 50, 1e-3f);
  pointers.Release(1, middle);
  EXPECT_EQ(stick.GetInput(), engine::Vector2());
}

TEST_F(HudTest, AShortPushOfTheStickStillJumps) {
  auto& stick = Build<JoystickMove>(R"({"components": {"RectTransform": {"sizeDelta": [100, 100]},
      "Image": {}, "JoystickMove": {"joystick": ".", "handler": "Knob"}},
      "children": [{"name": "Knob", "components": {"RectTransform": {}}}]})");
  // This point is on the edge of the stick, up and to the right, so the push has a part in both
  // directions.
  const engine::Vector2 above = stick.Object().Position() + engine::Vector2{30, 40};
  pointers.Press(1, above);
  pointers.Release(1, above);
  // Only the upward part is remembered after the release. The sideways part ends at once, or the
  // hero would run on after the finger is gone.
  EXPECT_EQ(stick.DirectionX(), 0);
  EXPECT_EQ(stick.GetInput(), engine::Vector2(0, 1));
  world.Run(0.1);
  EXPECT_EQ(stick.GetInput(), engine::Vector2(0, 1)) << "a tap just before landing counts, too";
  world.Run(0.1);
  EXPECT_EQ(stick.GetInput(), engine::Vector2());
}

TEST_F(HudTest, MessagesWaitForAFreeRow) {
  const engine::SceneObject& shown = BuildLog();
  GlobalEvents::SendLogMessage({"first", {}});
  GlobalEvents::SendLogMessage({"second", {}});
  world.Frames(1);
  EXPECT_EQ(TextOf(shown), "first");
  // The first message leaves the row between 4.4 and 4.8 seconds after it appeared, and the second
  // one takes its place. When nothing is waiting any more, the row is switched off.
  world.Run(4.4);
  EXPECT_EQ(TextOf(shown), "first");
  world.Run(0.4);
  EXPECT_EQ(TextOf(shown), "second");
  world.Run(5);
  EXPECT_FALSE(shown.IsActive());
}

TEST_F(HudTest, ARowIsAsHighAsItsMessage) {
  const auto& row = BuildLog();
  std::vector<float> heights;
  // The short text comes again at the end, because the row is used again and must also shrink back
  // to its old height.
  for (const char* text : {"one line", "two\nlines", "one line"}) {
    GlobalEvents::SendLogMessage({text, {}});
    // After two seconds the row has its full height. Four more seconds are enough for the message
    // to go, so that the next one finds the row free.
    world.Run(2);
    heights.push_back(row.Get<engine::RectTransform>()->Height());
    world.Run(4);
  }
  EXPECT_GT(heights[0], 0);
  EXPECT_GT(heights[1], heights[0]);
  EXPECT_EQ(heights[2], heights[0]);
}

TEST_F(HudTest, ARepeatedWarningDoesntStartAgain) {
  auto& warning = Build<InGameWarning>(R"({"components": {"RectTransform": {},
      "InGameWarning": {"text": "Text"}}, "children": [
      {"name": "Text", "components": {"RectTransform": {}, "Label": {}}}]})");
  // Warnings must also come and go while the scaled time stands still.
  world.clock.SetScale(0);
  // A warning stays for as long as a player needs to read it: one second for these 20 letters. The
  // game must count letters, not bytes, because most of these letters have two bytes. The animation
  // of the text takes another 0.2 seconds.
  for (int i = 0; i < 60; ++i) {
    // The same warning is sent in each frame, as when a player keeps pressing a button. If each
    // call started it again, it would still be visible 0.8 seconds after the last one.
    GlobalEvents::CallWarning("Недостатньо маннннни", {1, 0, 0});
    world.Frames(1);
  }
  EXPECT_TRUE(warning.Object().IsActive());
  world.Run(0.8);
  EXPECT_FALSE(warning.Object().IsActive());
  // Once the old warning is gone, a new one appears at once, without waiting for a frame.
  GlobalEvents::CallWarning("No mana", {1, 0, 0});
  EXPECT_TRUE(warning.Object().IsActive());
}

TEST_F(HudTest, AimingShowsTheWayToTheFirstWall) {
  // The path is tested against colliders, so the world needs physics before the stick is used.
  world.Add<engine::Physics>();
  auto& wall = world.Make<engine::BoxCollider>("wall");
  wall.SetSize({20, 400});
  // The near side of the wall is at x = 85, between the third and the fourth point of the drawn
  // trajectory.
  wall.Object().SetPosition({95, 0});
  // The points start inactive, so the active ones counted below are those that the drawer has
  // switched on.
  Write("point", R"({"active": false})");
  auto& stick = Build<SkillJoystick>(R"({"active": false, "components": {
      "RectTransform": {"sizeDelta": [100, 100]}, "Image": {}, "SkillJoystick": {
        "interactZone": ".", "handler": "Knob", "trajectoryDrawer": "Way"}}, "children": [
      {"name": "Knob", "components": {"RectTransform": {}}},
      {"name": "Way", "components": {
        "TrajectoryDrawer": {"pointTemplate": "point", "hitPointTemplate": "point"}}}]})");
  struct Ear : engine::Tracked {
    engine::Vector2 heard;
    void Hear(engine::Vector2 input) { heard = input; }
  } ear;
  stick.ReleaseEvent.Add(&ear, &Ear::Hear);

  // The stick was built inactive. Enabling it for a skill makes it ready for a finger.
  stick.Enable(&world.Make<Throw>("thrower"));
  engine::Vector2 middle = stick.Object().Position();
  pointers.Press(1, middle);
  // The finger is far outside the stick, so the input is cut to length 1.
  pointers.Move(1, middle + engine::Vector2{500, 0});
  EXPECT_EQ(stick.GetInput(), engine::Vector2(1, 0));
  std::vector<float> shown;
  for (const auto* marker : stick.Object().Find("Way")->Children()) {
    if (marker->IsActive()) shown.push_back(std::round(marker->Position().x));
  }
  // The points are 25 units apart. The fourth would be at 100, behind the wall, so the path ends
  // with a mark at 85, where it hits the near side.
  EXPECT_EQ(shown, (std::vector<float>{25, 50, 75, 85}));

  // Divided by the radius of 50 this is (-0.6, -0.8). The skill can't be aimed downwards, so
  // listeners must hear (-0.6, 0): the filter applies to the released input, too.
  pointers.Move(1, middle + engine::Vector2{-30, -40});
  pointers.Release(1, middle + engine::Vector2{-30, -40});
  EXPECT_NEAR(ear.heard.x, -0.6f, 1e-5f);
  EXPECT_EQ(ear.heard.y, 0);
  // After the throw the stick switches itself off and keeps no input for the next skill.
  EXPECT_FALSE(stick.Object().IsActive());
  EXPECT_EQ(stick.GetInput(), engine::Vector2());
}

TEST_F(HudTest, AStickHoldsTheSkillsUnderItsKnob) {
  auto& stick = Build<JoystickSkills>(R"({"components": {"RectTransform": {"sizeDelta": [100, 100]},
      "Image": {}, "JoystickSkills": {"joystick": ".", "handler": "Knob",
        "skillButtons": ["Left", "Right"]}}, "children": [
      {"name": "Knob", "components": {"RectTransform": {}}},
      {"name": "Left", "components": {"RectTransform": {"anchoredPosition": [-40, 0]}, "HeldSlot": {}}},
      {"name": "Right", "components": {"RectTransform": {"anchoredPosition": [40, 0]}, "HeldSlot": {}}}
      ]})");
  engine::Vector2 middle = stick.Object().Position();
  auto held = [&] {
    auto count = [&](const char* name) { return stick.Object().Find(name)->Get<HeldSlot>()->held; };
    return std::pair(count("Left"), count("Right"));
  };
  pointers.Press(1, middle);
  EXPECT_EQ(held(), std::pair(0, 0));
  // Both points are on the right button, whose middle is at 40. Moving about on it must not press
  // it a second time, so the count stays 1.
  pointers.Move(1, middle + engine::Vector2{45, 0});
  pointers.Move(1, middle + engine::Vector2{35, 5});
  EXPECT_EQ(held(), std::pair(0, 1));
  // The knob goes straight from one button to the other. The right one has to be released as the
  // left one is pressed, or both skills would be held.
  pointers.Move(1, middle - engine::Vector2{45, 0});
  EXPECT_EQ(held(), std::pair(1, 0));
  pointers.Release(1, middle);
  EXPECT_EQ(held(), std::pair(0, 0));
}

TEST_F(HudTest, ACursorFollowsThePointer) {
  auto& cursor =
      Build<CursorScript>(R"({"components": {"RectTransform": {}, "CursorScript": {}}})");
  Move({300, 200});
  // The cursor takes the new position in its next frame, not when the pointer moves.
  world.Frames(1);
  EXPECT_EQ(cursor.Object().Position(), engine::Vector2(300, 200));
}

TEST_F(HudTest, ASidePanelCanTurnBackWhileItMoves) {
  auto& panel = Build<ButtonsPanel>(R"({"components": {"ButtonsPanel": {"panel": "Panel",
      "panelButton": "Arrow"}}, "children": [
      {"name": "Panel", "components": {"RectTransform": {"anchoredPosition": [95, 0]}}},
      {"name": "Arrow", "components": {"Image": {}}}]})");
  auto place = [&] {
    return panel.Object().Find("Panel")->Get<engine::RectTransform>()->AnchoredPosition().x;
  };
  // The panel has 95 units to go, and after half a second it is about halfway.
  panel.OnClick();
  world.Run(0.5);
  EXPECT_NEAR(place(), 45, 4);
  // This click comes during the movement and must turn the panel around. In 0.2 seconds it goes
  // back by about 20 units, from 45 to 65. If the click were ignored, it would be near 25.
  panel.OnClick();
  world.Run(0.2);
  EXPECT_NEAR(place(), 65, 8);
  panel.OnClick();
  world.Run(1);
  // However often it has turned, the panel must end exactly at 0.
  EXPECT_EQ(place(), 0);
}

TEST_F(HudTest, TheArrowIgnoresClicksWhileItsPanelMoves) {
  auto& arrow = Build<AvatarHideScript>(R"({"components": {"AvatarHideScript": {"anim": "Panel"}},
      "children": [{"name": "Panel", "components": {"Animator": {}}}]})");
  arrow.HideOrShow();
  // The second click comes while the panel is still moving. If it counted, the panel would be
  // shown again and the arrow would be back at 0 degrees.
  arrow.HideOrShow();
  EXPECT_FALSE(arrow.Shown());
  // The angle may be given as 180 or as -180, which is the same direction.
  EXPECT_NEAR(std::abs(arrow.Object().LocalRotation()), 180, 1e-3f);
  // After 0.3 seconds the arrow accepts clicks again.
  world.Run(0.3);
  arrow.HideOrShow();
  EXPECT_TRUE(arrow.Shown());
  EXPECT_NEAR(arrow.Object().LocalRotation(), 0, 1e-3f);
}

TEST_F(HudTest, AButtonShowsWhetherItIsSelected) {
  // This button has no icon, which must work, too.
  auto& button = Build<ButtonStates>(R"({"components": {"Image": {}, "ButtonStates": {
      "buttonImage": ".", "text": "Text", "selectedTextColor": "#ff0000",
      "unselectedTextColor": "#0000ff"}}, "children": [{"name": "Text", "components": {"Label": {}}}]})");
  auto& text = *button.Object().GetInChildren<engine::Label>();
  button.Selected(true);
  EXPECT_EQ(text.Color(), engine::Color(1, 0, 0));
  // The button must also go back to its other colour, not just take on the first one.
  button.Selected(false);
  EXPECT_EQ(text.Color(), engine::Color(0, 0, 1));
}

TEST_F(HudTest, TapsPassThroughTransparentPixels) {
  // The texture needs a graphics device, which comes with the window, so the window has to be
  // there first. It stays hidden.
  world.Add<engine::Window>(engine::Window::Options{.width = 8, .height = 8, .hidden = true});
  constexpr int side = 2;
  engine::Texture texture(side, side);
  // Fills all four channels of each pixel with 20 of 255, so the picture is almost transparent.
  texture.Write(std::vector<std::uint8_t>(std::size_t{4} * side * side, 20));
  engine::Sprite sprite;
  sprite.texture = &texture;
  sprite.pixels = {{0, 0}, {side, side}};
  auto& area =
      Build<ImageSetClickArea>(R"({"components": {"Image": {}, "ImageSetClickArea": {}}})");
  area.Object().Get<engine::Image>()->SetSprite(&sprite);
  // The click area takes effect only with the first frame. Until then the whole rectangle of the
  // image can be hit.
  EXPECT_EQ(canvases.Hit(area.Object().Position()), &area.Object());
  world.Frames(1);
  EXPECT_EQ(canvases.Hit(area.Object().Position()), nullptr);
}

}  // namespace
}  // namespace game
