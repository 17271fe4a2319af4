// Tests when guides open. These are windows that explain the game to new players. The whole game
// runs in these tests.
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/core/GameSettings.h"
#include "game/people/guides/Guide.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/ui/controls/ControlElement.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct BagGuides : RealGameTest {
  GuideWindow& Window() { return *UserInterface::GetWindow<GuideWindow>(); }
  std::string Text(const std::string& path) {
    return Window().Object().Find("Window/" + path)->Get<engine::Label>()->Text();
  }
  // Opens and closes the bag. Returns the heading of the guide that opened with it, or an empty
  // text.
  std::string OpenBag() {
    CharCanvasManager::Instance()->OpenBag();
    Run(0.5);
    const std::string heading = Window().IsOpen() ? Text("Heading/Text") : "";
    Window().Close();
    CharCanvasManager::Instance()->Close();
    Run(0.5);
    return heading;
  }
  engine::SceneObject& SendHunter() {
    auto& foe = *assets.Get<engine::Template>("characters/monsters/raider")
                     ->CreateAt(player->Object().Position() + engine::Vector2{100, 10})
                     .Get<MobCharacter>();
    foe.SetTargetIfAggressive(*player);
    Run(0.1);
    return foe.Object();
  }
};

TEST_F(BagGuides, AGuideNamesTheKeyOfItsButton) {
  Window().Open(*assets.Get<GuideAsset>("people/guides/moving"));
  EXPECT_EQ(Text("Control/Key/Name"), "Space");
  Window().MoveNext();
  EXPECT_EQ(Text("Control/Key/Name"), "Shift");
  EXPECT_TRUE(Window().Object().Find("Window/Control")->IsActive());
  Window().Open(*assets.Get<GuideAsset>("people/guides/sockets"));
  EXPECT_FALSE(Window().Object().Find("Window/Control")->IsActive());
  // The hero can also be moved with a joystick on the screen. Pushing it up makes the hero jump, so
  // there is no jump button that the guide could show.
  GameSettings::Controls().MovementControl.SetValue(1);
  Window().Open(*assets.Get<GuideAsset>("people/guides/moving"));
  EXPECT_FALSE(Window().Object().Find("Window/Control")->IsActive());
}

// A guide may open in the middle of a fight. A tap that is meant for an attack button must not
// press a button of the guide.
TEST_F(BagGuides, ButtonsOfAGuideDoNotCoverTheControls) {
  auto placeOf = [](const engine::SceneObject& object) {
    const auto& rect = *object.Get<engine::RectTransform>();
    return rect.ToScreen().Bounds(rect.LocalRect());
  };
  Window().Open(*assets.Get<GuideAsset>("people/guides/moving"));
  const auto& controls = *Window().Object().Parent()->Find("Hud/Controls");
  for (engine::Vector2 shape : {engine::Vector2{1280, 720}, {1024, 768}, {2400, 1080}}) {
    app.SetSize(static_cast<int>(shape.x), static_cast<int>(shape.y));
    Run(0.5);
    for (const char* name : {"Previous", "Next", "Finish"}) {
      const engine::Rect button = placeOf(*Window().Object().Find("Window/" + std::string(name)));
      for (const auto* control : controls.GetAllInChildren<ControlElement>(true)) {
        EXPECT_FALSE(button.Overlaps(placeOf(control->Object())))
            << name << " and " << control->Object().name << " at " << shape.x;
      }
    }
  }
}

TEST_F(BagGuides, TheGuideToBetterPotionsOpensOnceAndNeverInAFight) {
  EXPECT_EQ(OpenBag(), "");
  player->Stats().levels.SetLvl(12);
  Give("items/potions/cleansing_potion", 9);  // this potion is more expensive, but heals less
  EXPECT_EQ(OpenBag(), "");
  Give("items/potions/health_potion", 9);
  engine::SceneObject& hunter = SendHunter();
  EXPECT_EQ(OpenBag(), "");
  hunter.Destroy();
  Run(0.1);
  EXPECT_EQ(OpenBag(), "A better one");
  EXPECT_EQ(OpenBag(), "");
}

// Some guides open at a position in a location, such as the guide about road stones. If a monster
// is still attacking the hero there, the guide must wait.
TEST_F(BagGuides, GuidesInALocationWaitUntilNoMonsterAttacks) {
  engine::SceneObject& hunter = SendHunter();
  engine::MakeTemplate(R"({"from": "locations/parts/guide",
      "components": {"GuideCaller": {"guideAsset": "people/guides/road_stones"}}})")
      .CreateAt(player->Object().Position());
  Run(0.5);
  EXPECT_FALSE(Window().IsOpen());
  hunter.Destroy();
  Run(0.1);
  EXPECT_TRUE(Window().IsOpen());
}

// The bag also opens beside a workbench. The guide must not open there, because the workbench shows
// a hint of its own.
TEST_F(BagGuides, TheGuideToArmourOpensOnlyWithTheBag) {
  Give("items/gear/1/helmet_rare");
  CharCanvasManager::Instance()->OpenPanel("MeltPanel");
  Run(0.5);
  EXPECT_FALSE(Window().IsOpen());
  CharCanvasManager::Instance()->Close();
  Run(0.5);
  EXPECT_EQ(OpenBag(), "Wear it");
  EXPECT_EQ(OpenBag(), "");
}

// The guide to armour has already explained automatic collecting, so the bag must not repeat it too
// early.
TEST_F(BagGuides, AGuideExplainsAutomaticCollectingWhenTheBagIsNearlyFull) {
  const auto fill = [this](std::size_t percent) {
    const std::size_t amount = Bag().Slots().size() * percent / 100;
    while (Bag().GetItems().size() < amount) Give("items/tools/pickaxe");  // tools don't stack
  };
  fill(60);
  EXPECT_EQ(OpenBag(), "");
  fill(90);
  EXPECT_EQ(OpenBag(), "Let it come to you");
  EXPECT_EQ(OpenBag(), "");
}

}  // namespace
}  // namespace game
