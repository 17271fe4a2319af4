#include "engine/canvas/Label.h"
#include "game/people/guides/GuideCallers.h"
#include "game/people/guides/GuideWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class GuideTest : public RealHeroTest {
 protected:
  GuideWindow& MakeWindow() { return *canvas.Create().GetInChildren<GuideWindow>(true); }
  // Returns the names of the visible buttons and the page number, for example "Previous Finish
  // 2/2".
  static std::string Shown(GuideWindow& window) {
    std::string shown;
    for (const char* name : {"Previous", "Next", "Finish"}) {
      if (window.Object().Find("Window")->Find(name)->IsActive()) shown += std::string(name) + " ";
    }
    auto& pages = *window.Object().Find("Window/Pages");
    return shown + (pages.IsActive() ? pages.Get<engine::Label>()->Text() : "");
  }

  engine::Template canvas =
      engine::MakeTemplate(R"({"components": {"RectTransform": {}, "Canvas": {},
      "UserInterface": {}}, "children": [{"name": "Guide", "from": "interface/people/guide_window"}]})");
};

TEST_F(GuideTest, IsReadPageByPage) {
  GuideWindow& window = MakeWindow();
  window.Open(*assets.Get<GuideAsset>("people/guides/moving"));
  EXPECT_EQ(Shown(window), "Next 1/2");
  window.MovePrevious();
  EXPECT_EQ(Shown(window), "Next 1/2");
  window.MoveNext();
  EXPECT_EQ(Shown(window), "Previous Finish 2/2");
  window.MoveNext();
  EXPECT_EQ(Shown(window), "Previous Finish 2/2");
  window.Open(*assets.Get<GuideAsset>("people/guides/sockets"));
  EXPECT_EQ(Shown(window), "Finish ");
}

TEST_F(GuideTest, ArmourInTheBagIsExplainedOnce) {
  GuideWindow& window = MakeWindow();
  engine::Template bagTemplate = engine::MakeTemplate(R"({"components": {"InventoryGuideCaller": {
      "guideAsset": "people/guides/wear", "typesToCheck": ["Helmet"]}}})");
  auto openBag = [&] {
    auto& bag = bagTemplate.Create();
    bool explained = window.IsOpen();
    window.Close();
    bag.Destroy();
    Run(0.1);
    return explained;
  };
  EXPECT_FALSE(openBag());
  GiveGear("items/gear/1/sword_rare");
  EXPECT_FALSE(openBag());
  GiveGear("items/gear/1/helmet_rare");
  EXPECT_TRUE(openBag());
  EXPECT_FALSE(openBag());
}

// A guide interrupts the player. During a jump, this could make the hero fall. So the guide must
// wait until the hero has landed.
TEST_F(GuideTest, WaitsUntilThePlayerHasLanded) {
  GuideWindow& window = MakeWindow();
  player->Object().SetPosition({0, 90});
  Run(0.1);
  engine::Template trigger = engine::MakeTemplate(R"({"from": "locations/parts/guide",
      "components": {"GuideCaller": {"guideAsset": "people/guides/moving"}}})");
  trigger.CreateAt({0, 80});
  Run(0.1);
  EXPECT_FALSE(window.IsOpen());
  Run(1);
  EXPECT_TRUE(window.IsOpen());
}

// The trigger is created again whenever the hero enters the location, but opens its guide only the
// first time.
TEST_F(GuideTest, ATriggerOpensItsGuideOnlyOnce) {
  GuideWindow& window = MakeWindow();
  engine::Template trigger = engine::MakeTemplate(R"({"from": "locations/parts/guide",
      "components": {"GuideCaller": {"guideAsset": "people/guides/moving"},
                     "GuideTrigger": {"id": "moving"}}})");
  for (const bool isNew : {true, false}) {
    trigger.CreateAt(player->Object().Position());
    Run(1);
    EXPECT_EQ(window.IsOpen(), isNew);
    window.Close();
  }
}

// A player who closes the game while a guide is open hasn't read it. The guide must open again.
TEST_F(GuideTest, OpensAgainAfterTheGameEndedInTheMiddle) {
  GuideWindow& window = MakeWindow();
  player->Stats().levels.SetLvl(12);
  Give("items/potions/health_potion", 9);
  GiveGear("items/gear/1/helmet_rare");
  for (const char* json :
       {R"({"from": "locations/parts/guide", "components": {"GuideCaller": {
            "guideAsset": "people/guides/moving"}, "GuideTrigger": {"id": "moving"}}})",
        R"({"from": "locations/parts/guide", "components": {"GuideCaller": {
            "guideAsset": "people/guides/books"},
            "GuideTrigger": {"Event": [{"on": ".:GuideCaller", "call": "CallOnce"}]}}})",
        R"({"components": {"InventoryGuideCaller": {"guideAsset": "people/guides/wear",
            "typesToCheck": ["Helmet"]}}})",
        R"({"components": {"PotionGuideCaller": {"guideAsset": "people/guides/potions"}}})"}) {
    const engine::Template caller = engine::MakeTemplate(json);
    for (const bool gameEnds : {true, false}) {
      engine::Ref<engine::SceneObject> made = &caller.CreateAt(player->Object().Position());
      Run(1);
      EXPECT_TRUE(window.IsOpen()) << json;
      gameEnds ? window.Object().SetActive(false) : window.Close();
      if (made) made->Destroy();  // a GuideTrigger destroys its own object
      Run(0.1);
    }
  }
}

// The trigger waits while the hero is dead. If the hero is destroyed meanwhile, the trigger must
// forget the hero: it can no longer look up which guides this hero has read.
TEST_F(GuideTest, ATriggerForgetsADestroyedHero) {
  GuideWindow& window = MakeWindow();
  player->Stats().health.AbsoluteKill();
  engine::MakeTemplate(R"({"from": "locations/parts/guide", "components": {
      "GuideCaller": {"guideAsset": "people/guides/moving"}, "GuideTrigger": {"id": "moving"}}})")
      .CreateAt(player->Object().Position());
  Run(0.2);
  player->Object().Destroy();
  Run(1);
  EXPECT_FALSE(window.IsOpen());
}

// Tests a guide that is called by an event, for example when the player can't pay for something. It
// opens only the first time for each character.
TEST_F(GuideTest, IsCalledOnceForEachCharacter) {
  GuideWindow& window = MakeWindow();
  engine::Template caller = engine::MakeTemplate(R"({"components": {"GuideCaller": {
      "guideAsset": "people/guides/books"}}})");
  for (const bool isNew : {true, false}) {
    caller.Create().Get<GuideCaller>()->CallOnce();
    EXPECT_EQ(window.IsOpen(), isNew);
    window.Close();
  }
}

}  // namespace
}  // namespace game
