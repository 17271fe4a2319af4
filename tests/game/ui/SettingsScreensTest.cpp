// Tests the settings screens, and the menu on a device on which nothing has been saved yet.
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/sound/AudioMixer.h"
#include "game/core/GameSettings.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "game/ui/menu/MenuHandler.h"
#include "game/ui/settings/ControlsLayoutPanel.h"
#include "game/ui/settings/OtherSettingsPanel.h"
#include "tests/TempFolder.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

using engine::Vector2;

// Fails in Localize the way a text would that can't be shown in the chosen language. The last test
// puts it on the object of the language settings, so that choosing a language runs into the
// exception.
class Unreadable : public engine::Component, public ILocalizable {
 public:
  void Localize() override { throw std::runtime_error("no such letter"); }
};

// The folder is the first base, so it exists before the interface, the store and the assets are
// made, and it is removed after them. The store is a member and therefore already open when the
// constructor body initializes the settings.
struct SettingsScreensTest : engine::TempFolder, InterfaceTest {
  SettingsScreensTest() {
    SaveSystem::SetFolder(path);
    Write("mixer", R"({"$class": "AudioMixer"})");
    // Positions are offsets from the corner to which a control is anchored. In a window of 1000 by
    // 450, the jump button at -100, 60 from the lower right corner stands at 900, 60.
    Write("settings", R"({"$class": "GameSettings", "audioMixer": "mixer",
        "defaultControlsConfig": {"JumpButton": [-100, 60], "JoystickMove": [80, 70],
                                  "ShiftButton": [-40, 60]}})");
    assets.Get<GameSettings>("settings")->Initialize();
  }

  // Builds an inactive panel, so that a test decides when Open runs. Each control is a square of
  // 40 units whose name equals its id, with a child "Scale" that holds the size slider. The two
  // buttons hang on the lower right corner and the joystick on the lower left one.
  ControlsLayoutPanel& MakeLayout() {
    auto element = [](const std::string& id, const std::string& side) {
      return R"({"name": ")" + id +
             R"(", "components": {"Image": {}, "RectTransform": {"anchorMin": )" + side +
             R"(, "anchorMax": )" + side + R"(, "sizeDelta": [40, 40]}, "Dragger": {},
        "ControlElementSettings": {"id": ")" +
             id + R"(", "rectTransform": ".", "dragger": ".",
          "scaleSlider": "Scale"}}, "children": [{"name": "Scale", "components": {
            "RectTransform": {"sizeDelta": [100, 20]}, "Image": {}, "Slider": {}}}]})";
    };
    return Build<ControlsLayoutPanel>(
        R"({"active": false, "components": {"RectTransform": {"margins": {}}, "ControlsLayoutPanel":
        {"controlElements": ["JumpButton", "JoystickMove", "ShiftButton"]}}, "children": [)" +
        element("JumpButton", "[1, 0]") + "," + element("JoystickMove", "[0, 0]") + "," +
        element("ShiftButton", "[1, 0]") + "]}");
  }
  // Moves an element with one finger. The place is read before the press, so move and release go
  // to the same point even though the element follows the finger. Pressing at the element's
  // position makes it travel exactly by the given way.
  void Drag(const engine::SceneObject& element, Vector2 way) {
    const Vector2 place = element.Position();
    pointers.Press(1, place);
    pointers.Move(1, place + way);
    pointers.Release(1, place + way);
  }

  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(path / "settings");
};

TEST_F(SettingsScreensTest, ThePlayerArrangesTheControls) {
  auto& panel = MakeLayout();
  engine::SceneObject& jump = *panel.Object().Find("JumpButton");
  // Reads what the settings hold, not what the panel shows, so the test can tell a change on the
  // screen from one that has been saved.
  auto stored = [] {
    return GameSettings::Controls().GetControlElementData(ControlElementId::JumpButton);
  };

  panel.Open();
  // The player can move the hero either with a slider or with a joystick. The panel shows only the
  // selected one, here the slider.
  EXPECT_FALSE(panel.Object().Find("JoystickMove")->IsActive());
  // From 900, 60 the button goes to 700, 150, which is -300, 150 from its corner. That is the
  // offset expected after the panel is closed.
  Drag(jump, {-200, 90});
  // A tap on a control shows a slider for its size. The slider itself doesn't grow with the
  // control.
  engine::SceneObject& scale = *jump.Find("Scale");
  // The drag also pressed and released on the button, but it must not count as a tap.
  EXPECT_FALSE(scale.IsActive());
  Tap(jump);
  EXPECT_TRUE(scale.IsActive());
  scale.Get<engine::Slider>()->SetValue(2);
  EXPECT_EQ(jump.LocalScale(), Vector2(2, 2));
  // The slider is a child of the button, so it takes half the scale to cancel the button's double
  // one: 2 * 0.5 = 1.
  EXPECT_EQ(scale.LocalScale(), Vector2(0.5f, 0.5f));

  // Until the panel closes, the settings keep the old position. Close is what hands the new
  // arrangement over.
  EXPECT_EQ(stored().position, Vector2(-100, 60));
  panel.Close();
  EXPECT_EQ(stored().scale, 2);
  EXPECT_NEAR((stored().position - Vector2{-300, 150}).Length(), 0, 1e-3f);
  // Initializing the settings again must not bring back the defaults, so the scale has to come
  // from what Close saved.
  assets.Get<GameSettings>("settings")->Initialize();
  EXPECT_EQ(stored().scale, 2);

  panel.Open();
  // Resetting changes the open panel at once, and the following Close replaces the saved
  // arrangement with the defaults.
  panel.Resset();
  EXPECT_EQ(jump.LocalScale(), Vector2(1, 1));
  panel.Close();
  EXPECT_EQ(stored().position, Vector2(-100, 60));
}

TEST_F(SettingsScreensTest, ControlsStayInTheWindowAndOffEachOther) {
  auto& panel = MakeLayout();
  panel.Open();
  engine::SceneObject& jump = *panel.Object().Find("JumpButton");
  engine::SceneObject& shift = *panel.Object().Find("ShiftButton");
  Drag(jump, {5000, 5000});
  // The centre stops half a control from the edge: 1000 - 20 = 980 and 450 - 20 = 430. At the
  // opposite corner, the same margin gives 20, 20.
  EXPECT_EQ(jump.Position(), Vector2(980, 430));
  Drag(jump, {-5000, -5000});
  EXPECT_EQ(jump.Position(), Vector2(20, 20));

  // Subtracting the present position turns a target into a way. At 25, 25 the shift button would
  // cover 5 to 45 in both directions and overlap the jump button, which covers 0 to 40, so it
  // returns to its former place.
  Drag(shift, Vector2{25, 25} - shift.Position());
  EXPECT_EQ(shift.Position(), Vector2(960, 60));
  // Here it covers 45 to 85 horizontally, which leaves a gap of 5 to the jump button, so the place
  // is accepted.
  Drag(shift, Vector2{65, 20} - shift.Position());
  EXPECT_EQ(shift.Position(), Vector2(65, 20));
  // A control can't be enlarged if it would cover another one.
  engine::Slider& scale = *shift.Find("Scale")->Get<engine::Slider>();
  scale.SetValue(2);
  EXPECT_EQ(shift.LocalScale(), Vector2(1, 1));
  // The slider goes back together with the control, so that it keeps showing the real size.
  EXPECT_EQ(scale.Value(), 1);

  // When the window is smaller than before, controls that would be outside are moved inside.
  Drag(jump, {800, 400});
  panel.Close();
  // The shift button was saved at 65 - 1000 = -935 from the right edge. In a window 500 wide that
  // would be 500 - 935 = -435, so the control built below has to be moved to 20, half its width
  // from the left edge.
  canvases.SetScreenSize({500, 250});
  engine::SceneObject& control =
      Build(R"({"components": {"RectTransform": {"anchorMin": [1, 0], "anchorMax": [1, 0],
          "sizeDelta": [40, 40]}, "CanvasGroup": {}, "ControlElement": {
          "id": "ShiftButton", "rectTransform": ".", "canvasGroup": "."}}})");
  world.Run(0.1);
  EXPECT_EQ(control.Position(), Vector2(20, 20));
}

TEST_F(SettingsScreensTest, SwitchesAndListsTakeEffectAtOnce) {
  // These values must be in the store before Initialize, which reads them.
  store.SetInt("TargetFps", 100);
  store.SetInt("LookAhead", 1);
  assets.Get<GameSettings>("settings")->Initialize();
  // Each name is used twice: as a field of the panel and as the child to which the field refers.
  // Every entry ends with a separator, and the last one is cut off after the loops, two characters
  // from the fields and one from the children.
  std::string fields;
  std::string children;
  for (std::string name : {"divideTick", "aheadCameraTick", "dontFlipOnCastTick",
                           "whiteFlashHitEffectTick", "whiteFlashStunEffectTick",
                           "floatingDamageTick", "shakeTick", "showDpsTick", "showFpsTick"}) {
    fields += '"' + name + R"(": ")" + name + "\", ";
    children += R"({"name": ")" + name + R"(", "components": {"Label": {}, "Tick": {},
        "SettingsTick": {"titleText": ".", "tick": "."}}},)";
  }
  for (std::string name : {"targetFpsDropdown", "idleDpsDropdown"}) {
    fields += '"' + name + R"(": ")" + name + "\", ";
    children += R"({"name": ")" + name + R"(", "components": {"Label": {},
        "Dropdown": {"caption": "."}, "SettingsDropdown": {"titleText": ".", "dropdown": "."}}},)";
  }
  fields.resize(fields.size() - 2);
  children.pop_back();
  engine::SceneObject& panel = Build(R"({"components": {"OtherSettingsPanel": {)" + fields +
                                     R"(}}, "children": [)" + children + "]}");
  auto tick = [&](const char* name) { return panel.Find(name)->Get<Tick>(); };
  // The look-ahead tick follows the stored 1. Nothing is stored for the other two, so they show
  // the defaults.
  EXPECT_TRUE(tick("aheadCameraTick")->Selected());
  EXPECT_TRUE(tick("shakeTick")->Selected());
  EXPECT_FALSE(tick("showFpsTick")->Selected());

  // This setting changes the current hero. There is no hero here, so it is only saved.
  tick("dontFlipOnCastTick")->SetValue(true);
  EXPECT_EQ(store.GetInt("DontFlipOnCast"), 1);
  tick("shakeTick")->SetValue(false);
  EXPECT_FALSE(Settings::ScreenShake);
  // The list of idle times is visible only while the damage display is switched on.
  EXPECT_FALSE(panel.Find("idleDpsDropdown")->IsActive());
  tick("showDpsTick")->SetValue(true);
  EXPECT_TRUE(panel.Find("idleDpsDropdown")->IsActive());
  EXPECT_EQ(TextOf(*panel.Find("idleDpsDropdown")), "5 sec");

  auto* rates = panel.Find("targetFpsDropdown")->Get<engine::Dropdown>();
  EXPECT_EQ(rates->CaptionText(), "120");
  // The new rate applies at once, but the store keeps 100 until the panel is deactivated.
  rates->SetValue(5);
  EXPECT_EQ(GameSettings::Other().TargetFps, 9999);
  EXPECT_EQ(store.GetInt("TargetFps"), 100);
  panel.SetActive(false);
  EXPECT_EQ(store.GetInt("TargetFps"), 9999);
  EXPECT_EQ(store.GetInt("ShowDPS"), 1);
}

TEST_F(SettingsScreensTest, AFreshInstallIsNotMute) {
  // Starts the menu once, removes it and returns the music volume that it left in the mixer. The
  // mixer is an asset and outlives the menu, so each call shows the effect of a new start.
  auto start = [this] {
    Build(R"({"components": {"MenuHandler": {"audioMixer": "mixer", "mainPanel": "Main",
          "languageSettings": "Languages", "charCreationPanel": "Creation"}}, "children": [
        {"name": "Main", "components": {"Label": {}, "Button": {}, "MainPanel": {
          "playButton": ".", "versionLabel": ".", "charNameBlock": "Hero", "charNameLabel": ".",
          "charLvlBlock": "Hero", "charLvlLabel": "."}}, "children": [{"name": "Hero"}]},
        {"name": "Creation", "active": false, "components": {"CharCreationPanel": {}}},
        {"name": "Languages", "active": false, "components": {"LanguageSettings": {
          "waitWindow": "Wait"}}, "children": [{"name": "Wait", "components": {"Label": {},
            "WaitWindow": {"text": "."}}}]}]})")
        .Destroy();
    return assets.Get<engine::AudioMixer>("mixer")->Volume("MusicVolume");
  };
  // With a very low volume to begin with, the expected 0 can only have been set by the menu.
  assets.Get<engine::AudioMixer>("mixer")->SetVolume("MusicVolume", -80);
  EXPECT_EQ(start(), 0);
  store.SetFloat("MusicVolume", 0.1f);
  // The stored volume is a linear factor and the mixer works in decibels: 20 * log10(0.1) = -20.
  EXPECT_FLOAT_EQ(start(), -20);
}

TEST_F(SettingsScreensTest, ALanguageThatCantBeShownDoesNotBlockTheMenu) {
  auto& languages = Build<LanguageSettings>(
      R"({"components": {"LanguageSettings": {"waitWindow": "Wait"}}, "children": [
        {"name": "Wait", "active": false, "components": {"Label": {}, "WaitWindow": {"text": "."}}}]})");
  languages.Object().Add<Unreadable>();
  // The exception still reaches the caller, but by then the waiting window must be closed and the
  // language must count as selected. Otherwise the window would stay in front of the menu, or the
  // player would be asked again.
  EXPECT_THROW(languages.SelectLanguage(Language::Korean), std::runtime_error);
  EXPECT_FALSE(languages.Object().Find("Wait")->IsActive());
  EXPECT_TRUE(LanguageSettings::IsSelected());
}

}  // namespace
}  // namespace game
