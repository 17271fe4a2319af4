// Tests that buttons and other elements of the HUD become more transparent while an enemy is behind
// them.
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Body.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GameSettings.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

class SeeThroughTest : public RealGameTest {
 protected:
  engine::SceneObject& Element(const std::string& name) {
    for (auto* group : app.world.scene.FindAll<engine::CanvasGroup>()) {
      if (group->Object().name == name) return group->Object();
    }
    throw std::runtime_error("there is no " + name);
  }
};

TEST_F(SeeThroughTest, ASkillButtonIsSeeThroughOnlyWhileAnEnemyIsBehindIt) {
  constexpr float chosen = 0.8f;
  GameSettings::Controls().ControlsOpacity.SetValue(chosen);
  engine::SceneObject& button = Element("SkillSlot1");
  auto* group = button.Get<engine::CanvasGroup>();
  // Put the button into the middle of the screen, where an enemy can be behind it.
  button.SetPosition(button.Parent()->Position());
  Run(0.5);
  EXPECT_NEAR(group->Alpha(), chosen, 0.01f);

  const engine::Vector2 behind = engine::Camera::Main()->ScreenToWorld(button.Position());
  engine::Ref<Character> foe =
      assets.Get<engine::Template>("characters/monsters/bat")->CreateAt(behind).Get<Character>();
  foe->Object().GetInChildren<EnemyAttackManager>()->SetEnabled(false);
  for (int i = 0; i < 25; ++i) {
    foe->Object().SetPosition(engine::Camera::Main()->ScreenToWorld(button.Position()));
    Run(0.02);
  }
  EXPECT_NEAR(group->Alpha(), 0.55f, 0.05f);
  foe->Object().Destroy();
  Run(1);
  EXPECT_NEAR(group->Alpha(), chosen, 0.01f);
}

}  // namespace
}  // namespace game
