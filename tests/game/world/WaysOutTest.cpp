// At the end of a passage, a text tells where the passage leads. Tests that nothing on the screen
// covers this text.
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/text/WorldText.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Settings.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/quests/QuestAsset.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestHUD.h"
#include "game/ui/GameUI.h"
#include "game/ui/messages/Messages.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/LocationPassage.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

// Brings the hero to a passage with the message log filled, and compares the screen areas of the
// panels with those of the texts.
class WaysOut : public RealGameTest {
 protected:
  void StandAt(const LocationPassage& way) {
    GoTo(way.Object().Get<engine::Collider>()->Bounds().Center());
    // What is covered depends on where the camera is, so it must not still be on its way to the
    // hero.
    Camera2DFollow::Instance()->TeleportToPlayer();
    Run(1);
    constexpr int longest = 100;
    // Waits until older messages are gone, but at most 100 * 0.2 = 20 seconds. So the log normally
    // holds just the three messages sent next, whatever happened on the way here.
    for (int i = 0; i < longest && !PlatesOf<GameLogUI>("Log").empty(); ++i) Run(0.2);
    for (int i = 0; i < 3; ++i) GlobalEvents::SendLogMessage({"New skill: Berserker Rage", {}});
    Run(1);
  }
  template <class T>
  std::vector<engine::Image*> PlatesOf(const std::string& panel) {
    return In<T>(panel).Object().template GetAllInChildren<engine::Image>();
  }
  // Returns whether the message log or the followed quest covers the text.
  bool IsCovered(const engine::WorldText& text) {
    // The text lies in the world and the plates on the canvas. Both are converted to screen
    // rectangles, as only those can be compared.
    const engine::Rect at = engine::Camera::Main()->WorldToScreen().Bounds(text.WorldBounds());
    auto covers = [&at](const engine::Image* plate) {
      return plate->Rect().ToScreen().Bounds(plate->Rect().LocalRect()).Overlaps(at);
    };
    return std::ranges::any_of(PlatesOf<GameLogUI>("Log"), covers) ||
           std::ranges::any_of(PlatesOf<QuestHUD>("Quest"), covers);
  }
};

// Only tests of this class run once per language. Those of the base class run once.
class WaysOutIn : public WaysOut, public testing::WithParamInterface<Language> {};
INSTANTIATE_TEST_SUITE_P(Languages, WaysOutIn,
                         testing::Values(Language::English, Language::Ukrainian,
                                         Language::Portuguese, Language::Spanish, Language::Korean),
                         [](const auto& each) { return std::string(engine::NameOf(each.param)); });

TEST_P(WaysOutIn, NothingCoversWhereTheyLead) {
  // The language is set before any location is loaded. Texts differ in length between languages,
  // and so does the room they take up.
  Settings::CurrentLanguage.SetValue(GetParam());
  engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/freds_package"]}}})")
      .Create();
  Run(0.1);
  player->Levels().SetLvl(5);
  ASSERT_TRUE(QuestNote::Of(*player).TryTakeOn(*assets.Get<QuestAsset>("quests/ten_steps")));
  // Checks the location that is loaded at the moment. The name serves only for the failure
  // message, so the caller must travel there first.
  const auto look = [this](const std::string& place) {
    for (const auto* way : app.world.scene.FindAll<LocationPassage>()) {
      StandAt(*way);
      // The shapes run from nearly square, 1024 / 768 = 1.33, to very wide, 2400 / 1080 = 2.22.
      // The last size stays set while the hero goes to the next passage.
      for (const auto& [width, height] : {std::pair{1280, 720}, {2400, 1080}, {1024, 768}}) {
        app.SetSize(width, height);
        Run(0.1);
        for (const auto* text : way->Object().GetAllInChildren<engine::WorldText>(true)) {
          EXPECT_FALSE(IsCovered(*text))
              << place << ", " << way->Object().name << ", " << text->Text() << ", " << width;
        }
      }
    }
  };
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(2);
  look("town");
  for (const char* place : {"field", "crypt", "oldwood", "workings", "leaves", "ring", "desk"}) {
    Travel(place);
    look(place);
  }
}

TEST_F(WaysOut, TheButtonToTownIsDisabledOnlyInTown) {
  const auto leadsHome = [this] {
    GameUI::Instance()->Open();
    Run(0.1);
    // The button is read while the menu is open, and the result is kept until the menu has closed
    // again, so that the next journey starts without it.
    const bool leads = In<engine::Button>("Town").Interactable();
    GameUI::Instance()->Close();
    Run(1);
    return leads;
  };
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(2);
  EXPECT_FALSE(leadsHome());
  Travel("field");
  EXPECT_TRUE(leadsHome());
  // Going back shows that the button is disabled again after it was enabled, and not just at the
  // start.
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(2);
  EXPECT_FALSE(leadsHome());
}

}  // namespace
}  // namespace game
