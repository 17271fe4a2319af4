// Tests that players can arrange the controls on the screen as they like. Uses the real user
// interface of the game.
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "game/ui/GameUI.h"
#include "game/ui/controls/ControlElement.h"
#include "game/ui/settings/ControlsLayoutPanel.h"
#include "tests/Rounds.h"
#include "tests/game/RealHero.h"

namespace game {

TEST_F(RealHeroTest, KeysPressEveryControlWhereverItWasDragged) {
  engine::SceneObject& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<GameUI>()->Initialize(*player);
  Run(0.1);
  auto* panel = hud.GetInChildren<ControlsLayoutPanel>(true);
  std::vector<engine::SceneObject*> windows;  // the closed windows that contain the panel
  for (auto* each = panel->Object().Parent(); each; each = each->Parent()) {
    if (!each->ActiveSelf()) windows.push_back(each);
  }
  auto& pointers = app.world.Get<engine::PointerRouter>();
  const engine::Vector2 size = app.world.Get<engine::Canvases>().ScreenSize();
  engine::SeededRandom random(7);
  auto along = [&random](float length) {
    return static_cast<float>(random.Next(static_cast<int>(length) + 400)) - 200;
  };
  for (int round = 0; round < engine::Rounds(10); ++round) {
    for (auto* each : windows) each->SetActive(true);
    panel->Open();
    Run(0.04);
    for (auto* each : panel->Object().GetAllInChildren<ControlElementSettings>()) {
      each->Object().SetAsLastSibling();
      pointers.Press(1, each->Object().Position());
      const engine::Vector2 place{along(size.x), along(size.y)};
      pointers.Move(1, place);
      pointers.Release(1, place);
      each->Object().GetInChildren<engine::Slider>(true)->SetValue(0.5 + random.Next(16) * 0.1);
    }
    // When the panel closes, the last control is still being dragged, and lies on top of another
    // one.
    const auto shown = panel->Object().GetAllInChildren<ControlElementSettings>();
    auto place = [&](int number) { return shown[number % shown.size()]->Object().Position(); };
    pointers.Press(1, place(round));
    pointers.Move(1, place(round + 1));
    panel->Close();
    pointers.Release(1, place(round + 1));
    for (auto* each : windows) each->SetActive(false);
    GameSettings::Controls().MovementControl.SetValue(random.Next(2));
    Run(0.5);
    for (auto* each : hud.GetAllInChildren<ControlElement>()) {
      auto* keys = each->Object().Get<engine::Hotkey>();
      if (!keys) continue;
      EXPECT_TRUE(keys->CanPress(keys->keys.front().key))
          << each->Object().name << " in round " << round;
    }
  }
}

// A player may tap the pause button twice, or tap the same spot again to go on. No such tap may hit
// a link that opens the web browser.
TEST_F(RealHeroTest, ThePauseWindowHasNoButtonWhereThePlayerHasJustTapped) {
  engine::SceneObject& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<GameUI>()->Initialize(*player);
  auto& canvases = app.world.Get<engine::Canvases>();
  Run(0.1);
  std::vector<engine::Vector2> places;
  for (const char* name : {"Pause", "Bag", "SeasonButton"}) {
    auto& rect = *hud.Find("Screen/Hud")->Find(name)->Get<engine::RectTransform>();
    places.push_back(rect.ToScreen().Point(rect.LocalRect().Center()));
    ASSERT_TRUE(canvases.Hit(places.back())->Get<engine::Button>()) << name;
  }
  hud.Get<GameUI>()->Open();
  Run(0.5);
  for (const engine::Vector2& place : places) {
    EXPECT_FALSE(canvases.Hit(place)->Get<engine::Button>()) << canvases.Hit(place)->name;
  }
}

}  // namespace game
