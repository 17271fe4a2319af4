// While the game runs, the disk with the save files is removed, or other save files replace them.
// No matter what the player is doing then, the game must show a message with a button that ends the
// game.
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "engine/device/Window.h"
#include "game/core/Localization.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "tests/game/RealGame.h"

namespace game {

enum class Moment { Walking, Film, Question, Death, Journey, ChangeOfScene, Menu };

class PulledDisk : public RealGameTest, public testing::WithParamInterface<Moment> {
 protected:
  ~PulledDisk() override { std::filesystem::remove_all(away); }

  void Begin(Moment moment) {
    switch (moment) {
      case Moment::Walking:
        return;
      case Moment::Film:
        app.world.scene.FindAll<CutscenePlayer>(true).at(0)->Tell(
            *assets.Get<CutsceneAsset>("interface/cutscenes/ending_name"));
        return Run(1);
      case Moment::Question:
        UserInterface::GenericWindows().GetDefaultWindow().Open("Teleport", "", "Yes", [] {});
        return Run(1);
      case Moment::Death:
        player->Stats().health.AbsoluteKill();
        return Run(3);
      case Moment::Journey:
        assets.Get<engine::Template>("devtools/to_oldwood")->Create();
        return Run(0.1);
      case Moment::ChangeOfScene:
        return SceneLoader::Instance()->LoadMenu();
      case Moment::Menu:
        SceneLoader::Instance()->LoadMenu();
        return Run(3);
    }
  }
  // Returns the center of the button in the topmost popup.
  engine::Vector2 PlaceOfButton() {
    engine::Vector2 place;
    for (auto* each : app.world.scene.FindAll<PopupWindow>()) {
      const auto& button =
          *each->Object().Find("Window/Buttons/Button")->Get<engine::RectTransform>();
      place = button.ToScreen().Point(button.LocalRect().Center());
    }
    return place;
  }

  const std::filesystem::path away = memory.path.string() + ".away";
};

TEST_P(PulledDisk, ShowsAMessageAndEndsTheGame) {
  Begin(GetParam());
  rename(memory.path, away);
  Run(0.5);
  // The player may just be pressing Enter for something else. That must not close the message.
  for (const auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
    app.world.Get<engine::Input>().Push({.kind = kind, .key = engine::Key::Enter});
    Run(0.1);
  }
  EXPECT_FALSE(app.world.Get<engine::Window>().IsClosing());
  Run(3);
  auto& pointers = app.world.Get<engine::PointerRouter>();
  const engine::Vector2 exit = PlaceOfButton();
  pointers.Press(1, exit);
  Run(0.04);
  pointers.Release(1, exit);
  Run(0.04);
  EXPECT_TRUE(app.world.Get<engine::Window>().IsClosing());
  app.End();
  EXPECT_FALSE(exists(memory.path));
}

INSTANTIATE_TEST_SUITE_P(Moments, PulledDisk,
                         testing::Values(Moment::Walking, Moment::Film, Moment::Question,
                                         Moment::Death, Moment::Journey, Moment::ChangeOfScene,
                                         Moment::Menu));

TEST_F(RealGameTest, ShowsAMessageWhenSavesAreReplaced) {
  const engine::TempFolder elsewhere;
  engine::KeyValueStore(elsewhere.path / "settings").SetInt("Gold", 5000);
  rename(elsewhere.path / "settings", memory.path / "settings");
  Run(0.5);
  std::vector<std::string> texts;
  for (auto* label : app.world.scene.FindAll<engine::Label>()) texts.push_back(label->Text());
  EXPECT_THAT(texts, testing::Contains(Localize("Replaced")));
}

// At its start, the game finds no disk with save files. It could find them only after a restart, so
// the only button must be "Exit".
TEST_F(RealContentTest, OnlyOffersToExitOnceTheDiskIsGone) {
  std::filesystem::remove_all(memory.path);
  Program::Start(app);
  for (int i = 0; i < 50; ++i) {
    assets.FinishLoading();
    app.Frame(0.02, false);
  }
  std::vector<std::string> offers;
  for (auto* button : app.world.scene.FindAll<engine::Button>()) {
    offers.push_back(button->Object().GetInChildren<engine::Label>()->Text());
  }
  EXPECT_THAT(offers, testing::ElementsAre("Exit"));
}

}  // namespace game
