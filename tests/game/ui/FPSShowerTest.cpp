/*
 * Checks that a frame counter reads its setting again whenever its object is switched on, and then
 * writes the frame rate into a label beside it.
 */
#include "engine/canvas/Label.h"
#include "game/ui/deprecated/FPSShower.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {

TEST_F(RealHeroTest, AnFPSShowerReadsItsSettingWhenItIsSwitchedOn) {
  const engine::SceneObject& meter =
      engine::MakeTemplate(R"({"components": {"RectTransform": {}, "Canvas": {}}, "children": [
          {"name": "Meter", "components": {"FPSShower": {"canvas": "../Text", "text": "../Text"}}},
          {"name": "Text", "components": {"RectTransform": {}, "Label": {}}}]})")
          .Create();
  engine::SceneObject& shower = *meter.Find("Meter");
  engine::SceneObject& text = *meter.Find("Text");
  EXPECT_FALSE(text.IsActive());
  shower.SetActive(false);
  // The setting changes while the counter is inactive, so only switching it on can bring the new
  // value in.
  SaveSystem::Settings().SetInt("ShowFPS", 1);
  text.SetActive(true);
  shower.SetActive(true);
  Run(1);
  EXPECT_EQ(text.Get<engine::Label>()->Text(), "FPS: 50");
}

}  // namespace game
