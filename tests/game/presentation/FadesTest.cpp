/*
 * Checks fades of sprites, hidden areas and panels, and the timed removal of objects. Each test
 * starts a change, runs the world for part of its time and compares the opacity, or whether the
 * object still exists. The panel test runs with a stopped clock, because panels must also fade
 * during a pause.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/presentation/widgets/fades/Enabler.h"
#include "game/presentation/widgets/fades/SpriteFades.h"
#include "tests/Templates.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

struct SpriteFadesTest : testing::Test {
  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Physics& physics = world.Add<engine::Physics>();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  engine::SpriteRenderer& sprite = world.Make<engine::SpriteRenderer>();
};

TEST_F(SpriteFadesTest, ASpriteFadesUntilItIsAlmostInvisible) {
  auto& fade = world.Make<FadeOut>();
  int ended = 0;
  world.Frame(0.1);
  fade.StartFade(&sprite, 1, [&] { ++ended; });
  sprite.color.g = 0;  // changing the color meanwhile doesn't affect the fade
  int frames = 0;
  // The bound of 100 frames ends the loop if the fade never does.
  for (; ended == 0 && frames < 100; ++frames) world.Frame(0.1);
  // Each frame of 0.1 seconds takes a tenth of the remaining opacity. After 29 frames 0.9^29 =
  // 0.0471 is left, while after 28 it was still 0.0523.
  EXPECT_EQ(frames, 29);
  // The fade writes the whole color that it noted at its start, so the green comes back.
  EXPECT_EQ(sprite.color.g, 1);
  EXPECT_NEAR(sprite.color.a, 0.0471f, 0.0001f);
  fade.StartFade(&sprite, 1, [&] { ++ended; });
  EXPECT_EQ(ended, 2);  // the sprite is almost invisible already, so the fade ends at once
}

TEST_F(SpriteFadesTest, AHiddenAreaIsVisibleWhileTheHeroIsInside) {
  engine::Template place = engine::MakeTemplate(R"({"components": {
      "Tilemap": {}, "BoxCollider": {"size": [100, 100], "trigger": true}, "HiddenFade": {"tilemap": "."}}})");
  // This reference points into the tilemap, so it shows the current opacity at each check.
  float& alpha = place.Create().Get<engine::Tilemap>()->color.a;
  auto visit = [this](const char* tag) -> engine::SceneObject& {
    engine::SceneObject& visitor = world.scene.Create("visitor");
    visitor.tag = tag;
    visitor.Add<engine::BoxCollider>().SetSize({10, 10});
    return visitor;
  };
  visit("Monster");
  world.Run(0.5);
  EXPECT_EQ(alpha, 1);
  engine::SceneObject& player = visit("Player");
  world.Run(0.5);
  // The opacity changes by 1 per second: down to 0.5 here, and back up to 0.7 in the 0.2 seconds
  // after the player has left.
  EXPECT_NEAR(alpha, 0.5f, 0.05f);
  player.SetPosition({500, 0});
  world.Run(0.2);
  EXPECT_NEAR(alpha, 0.7f, 0.05f);
  player.SetPosition({0, 0});
  world.Run(2);
  EXPECT_EQ(alpha, 0);
}

TEST_F(SpriteFadesTest, ObjectsDisappearAfterTheirTime) {
  engine::Template made =
      engine::MakeTemplate(R"({"components": {"DestroyInX": {"destroyIn": 0.5}}})");
  engine::Ref<engine::SceneObject> object = &made.Create();
  // The checks lie shortly before and after the 0.5 seconds, at 0.44 and 0.56. The reference turns
  // false when the object is destroyed.
  world.Run(0.44);
  EXPECT_TRUE(object);
  world.Run(0.12);
  EXPECT_FALSE(object);
}

TEST_F(InterfaceTest, APanelStaysIfItIsShownAgainOnItsWayOut) {
  auto& panel = Build<Enabler>(R"({"active": false, "components": {"Image": {}, "CanvasGroup": {},
      "Enabler": {"canvasGroup": ".", "enablingLogic": {"$class": "Fade", "duration": 0.2}}}})");
  auto& group = *panel.Object().Get<engine::CanvasGroup>();
  world.clock.SetScale(0);
  panel.Enable();
  EXPECT_EQ(group.Alpha(), 0);
  world.Run(0.1);
  EXPECT_NEAR(group.Alpha(), 0.5f, 0.01f);
  panel.Disable();
  world.Run(0.1);
  // A panel on its way out must not catch the pointer any more.
  EXPECT_EQ(canvases.Hit({500, 250}), nullptr);
  panel.Enable();
  // This is much longer than a fade, so an earlier fade-out that was still running would have time
  // to hide the panel again.
  world.Run(1);
  EXPECT_EQ(group.Alpha(), 1);
  EXPECT_EQ(canvases.Hit({500, 250}), &panel.Object());
  panel.Disable();
  world.Run(0.3);
  EXPECT_FALSE(panel.Object().IsActive());
}

}  // namespace
}  // namespace game
