// The last quest of the story ends at a position where the player has two buttons: "Write" and
// "Travel". Tests that a tap or a key does what the player means.
#include "engine/canvas/Label.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/Quest.h"
#include "game/quests/QuestAsset.h"
#include "game/quests/QuestNote.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/maps/MapUI.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct LastWord : RealGameTest {
  void PressF() {
    for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
      app.world.Get<engine::Input>().Push({.kind = kind, .key = engine::Key::F});
      Run(0.02);
    }
  }
  void Tap(const std::string& words) {
    for (auto* label : app.world.scene.FindAll<engine::Label>()) {
      if (label->Text() != words) continue;
      const auto& rect = *label->Object().Get<engine::RectTransform>();
      const engine::Vector2 place = rect.ToScreen().Point(rect.LocalRect().Center());
      app.world.Get<engine::PointerRouter>().Press(1, place);
      Run(0.04);
      return app.world.Get<engine::PointerRouter>().Release(1, place);
    }
    FAIL() << "no button has the text " << words;
  }
};

TEST_F(LastWord, CanBeWrittenWhereTravelingIsOfferedToo) {
  assets.Get<engine::Template>("devtools/two_quills")->Create();
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(3);
  // A guide opens at the start of the game and would cover the buttons.
  UserInterface::GetWindow<GuideWindow>()->Close();
  auto& note = QuestNote::Of(*player);
  auto& map = *UserInterface::GetWindow<MapUI>();
  for (const engine::Vector2 screen : {engine::Vector2{1280, 720}, {2400, 1080}}) {
    app.SetSize(static_cast<int>(screen.x), static_cast<int>(screen.y));
    for (const char* end : {"quests/full_stop", "quests/a_name"}) {
      for (const bool byKey : {true, false}) {
        SCOPED_TRACE(std::string(end) + (byKey ? " by key" : " by finger"));
        const auto& asset = *assets.Get<QuestAsset>(end);
        ASSERT_TRUE(note.TryTakeOn(asset));
        Run(1);
        Tap("Travel");
        Run(0.5);
        EXPECT_TRUE(map.IsOpen());
        map.Close();
        Run(0.5);
        ASSERT_TRUE(note.FindGoalInProgress(asset, "write"));
        byKey ? PressF() : Tap("Write");
        EXPECT_FALSE(note.FindGoalInProgress(asset, "write"));
        // Now "Travel" is where "Write" was before. A second tap or key press right after the first
        // must do nothing.
        Run(0.1);
        byKey ? PressF() : Tap("Travel");
        Run(0.5);
        EXPECT_FALSE(map.IsOpen());
        PressF();
        Run(0.5);
        EXPECT_TRUE(map.IsOpen());
        map.Close();
        note.AbandonQuest(*note.FindQuest(asset));
        Run(0.5);
      }
    }
  }
}

}  // namespace
}  // namespace game
