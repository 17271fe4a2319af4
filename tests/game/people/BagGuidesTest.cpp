// What a new player is told in passing, in the game as it is played.
#include "engine/canvas/Label.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/interface/character/CharCanvasManager.h"
#include "game/people/guides/Guide.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct BagGuides : RealGameTest {
  GuideWindow& Window() { return *UserInterface::GetWindow<GuideWindow>(); }
  std::string Text(const std::string& path) {
    return Window().Object().Find("Window/" + path)->Get<engine::Label>()->Text();
  }
  // The heading of what opens with the bag, if anything does.
  std::string OpenBag() {
    CharCanvasManager::Instance()->OpenBag();
    Run(0.5);
    const std::string heading = Window().IsOpen() ? Text("Heading/Text") : "";
    Window().Close();
    CharCanvasManager::Instance()->Close();
    Run(0.5);
    return heading;
  }
};

TEST_F(BagGuides, CardsNameTheKeyOfTheirButton) {
  Window().Open(*assets.Get<GuideAsset>("people/guides/moving"));
  EXPECT_EQ(Text("Control/Key/Name"), "Space");
  Window().MoveNext();
  EXPECT_EQ(Text("Control/Key/Name"), "Shift");
  EXPECT_TRUE(Window().Object().Find("Window/Control")->IsActive());
  Window().Open(*assets.Get<GuideAsset>("people/guides/sockets"));
  EXPECT_FALSE(Window().Object().Find("Window/Control")->IsActive());
}

TEST_F(BagGuides, ABetterPotionIsPointedOutOnceAndNeverInAFight) {
  EXPECT_EQ(OpenBag(), "");
  player->Stats().levels.SetLvl(12);
  Give("items/potions/health_potion", 9);
  auto& foe = *assets.Get<engine::Template>("characters/monsters/raider")
                   ->CreateAt(player->Object().Position() + engine::Vector2{100, 10})
                   .Get<MobCharacter>();
  foe.SetTargetIfAggressive(*player);
  Run(0.1);
  EXPECT_EQ(OpenBag(), "");
  foe.Object().Destroy();
  Run(0.1);
  EXPECT_EQ(OpenBag(), "A better one");
  EXPECT_EQ(OpenBag(), "");
}

TEST_F(BagGuides, WhoPicksUpEverythingByHandIsToldThatHeNeedNot) {
  for (const char* thing : {"wood", "fang", "old_key", "bone", "ore", "rock", "herb", "bounty",
                            "gem_dust", "magic_dust", "fish_skeleton", "light_essence"}) {
    Give("items/resources/" + std::string(thing));
  }
  EXPECT_EQ(OpenBag(), "Let it come to you");
  EXPECT_EQ(OpenBag(), "");
}

}  // namespace
}  // namespace game
