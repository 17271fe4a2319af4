/*
 * Checks how the camera follows its target, stays within limits, adapts its size, stops rendering
 * and shakes. The rig has two levels: following moves the parent, while shaking moves the child
 * with the camera in local coordinates, so the two don't disturb each other. That is why the tests
 * read the position of the parent for following and the local position of the camera for shaking.
 */
#include <filesystem>

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Assets.h"
#include "engine/device/KeyValueStore.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Settings.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/camera/CameraShaker.h"
#include "game/presentation/camera/GameCamera.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::Vector2;

struct CameraTest : testing::Test {
  CameraTest() {
    // The screen must have its size before the rig is created. It is twice as wide as high, so a
    // camera with a half height of 90 shows 360 by 180 units.
    pictures.SetScreenSize({200, 100});
    view = &rig.Create();
    follow = view->Get<Camera2DFollow>();
    camera = &follow->Camera();
  }

  engine::TestWorld world;
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
  engine::KeyValueStore& store = world.Add<engine::KeyValueStore>(
      std::filesystem::path(BUILD_FOLDER) / "test_settings" / "camera");
  engine::Template rig = engine::MakeTemplate(R"({
    "components": {"Camera2DFollow": {"camera": "Camera"}},
    "children": [{"name": "Camera", "components": {"Camera": {}, "GameCamera": {}, "CameraShaker": {}}}]})");
  engine::SceneObject* view;
  Camera2DFollow* follow;
  engine::Camera* camera;
  engine::SceneObject& player = world.scene.Create("player");
};

TEST_F(CameraTest, FollowsSmoothlyAlsoInAPause) {
  follow->Initialize(player);
  player.SetPosition({100, 100});
  world.clock.SetScale(0);
  world.Frames(1, 0.02);
  // The axes are smoothed separately. Both have 100 units to go, but in the first frame the camera
  // moves more than twice as far in x as in y.
  EXPECT_NEAR(view->Position().x, 0.07524f, 0.0001f);
  EXPECT_NEAR(view->Position().y, 0.03367f, 0.0001f);
  world.Run(10);
  EXPECT_NEAR(view->Position().x, 100, 0.01f);
  EXPECT_NEAR(view->Position().y, 100, 0.01f);
}

TEST_F(CameraTest, LooksAheadWhereTheLastTargetFaces) {
  follow->Initialize(player);
  follow->SetLookAhead(true);
  // A negative scale in x means that the player faces left, so the camera settles 50 units to the
  // left.
  player.SetLocalScale({-1, 1});
  world.Run(10);
  EXPECT_NEAR(view->Position().x, -50, 0.01f);

  engine::SceneObject& sight = world.scene.Create("sight");
  sight.SetPosition({300, 0});
  auto& overrider = sight.Add<CameraTargetOverrider>();
  overrider.AddTarget();
  world.Run(10);
  // The added target replaces the player. It faces right, so 50 units are added to its 300.
  EXPECT_NEAR(view->Position().x, 350, 0.01f);
  // The target is destroyed without being removed first. The camera must then go back to the
  // player.
  sight.Destroy();
  follow->SetLookAhead(false);
  world.Run(10);
  EXPECT_NEAR(view->Position().x, 0, 0.01f);
}

TEST_F(CameraTest, KeepsTheViewInTheLastLimit) {
  follow->Initialize(player);
  Limit wide{0, 1000, 0, 500};
  Limit narrow{0, 300, 0, 500};
  follow->SetLimit(wide);
  struct {
    // The view reaches 180 units to each side and 90 up and down, and 16 more units are kept free
    // at the edges. So the smallest x is 180 + 16 = 196 and the largest is 1000 - 196 = 804; for y
    // they are 106 and 394.
    Vector2 target, shown;
  } cases[] = {{{-900, -900}, {196, 106}}, {{2000, 2000}, {804, 394}}, {{500, 250}, {500, 250}}};
  for (const auto& [target, shown] : cases) {
    player.SetPosition(target);
    follow->TeleportToPlayer();
    world.Run(10);
    EXPECT_NEAR(view->Position().x, shown.x, 0.1f);
    EXPECT_NEAR(view->Position().y, shown.y, 0.1f);
  }
  // If the limit is narrower than the view, the camera stands still in the middle of the limit.
  follow->SetLimit(narrow);
  // Several frames are compared exactly, because the camera must not jump between the two edges of
  // a limit that it can't satisfy.
  for (int i = 0; i < 3; ++i) {
    world.Frames(1);
    EXPECT_EQ(view->Position().x, 150);
  }
  // Setting the wide limit again makes it the last one. Once it is removed, the narrow limit
  // applies again.
  follow->SetLimit(wide);
  world.Run(10);
  EXPECT_NEAR(view->Position().x, 500, 0.01f);
  follow->RemoveLimit(wide);
  world.Frames(1);
  EXPECT_EQ(view->Position().x, 150);
}

TEST_F(CameraTest, ShowsTheWholeWidthOnANarrowScreen) {
  engine::SceneObject& hung = world.scene.Create("hung", &camera->Object());
  hung.SetLocalPosition({10, 0});
  auto& game = *camera->Object().Get<GameCamera>();
  EXPECT_EQ(camera->halfHeight, 90);
  pictures.SetScreenSize({800, 600});
  game.ChangeCameraSize(90);
  // The view keeps the width it would have at an aspect of 1.77: 90 * 1.77 = 159.3 to each side.
  // The screen's aspect is 4:3, so the half height becomes 159.3 * 3 / 4 = 119.475.
  EXPECT_NEAR(camera->halfHeight, 119.475f, 0.001f);
  // Objects attached to the camera are moved along with the size of the view: 10 * 119.475 / 90 =
  // 13.275.
  EXPECT_NEAR(hung.Position().x, 13.275f, 0.001f);
  EXPECT_NEAR(camera->View().Height(), 2 * 119.475f, 0.01f);

  pictures.SetScreenSize({1600, 900});
  auto& resizer = world.Make<CameraResizer>();
  world.Frames(1);
  // At 16:9 the screen is slightly wider than 1.77, so the size is used unchanged.
  EXPECT_EQ(camera->halfHeight, 90);
  resizer.size = 120;
  resizer.Call();
  EXPECT_EQ(camera->halfHeight, 120);

  // The size of the view may change while a panel covers the screen and the camera doesn't render.
  // For example, the hero may be revived in a wide hall, which needs a larger view.
  resizer.size = 104;
  game.DisableRendering(&resizer);
  resizer.Call();
  EXPECT_EQ(camera->halfHeight, 104);
}

TEST_F(CameraTest, RendersUnlessACallerDisablesIt) {
  auto& game = *camera->Object().Get<GameCamera>();
  // Only the addresses of these numbers matter: they stand for two different callers.
  int map = 0;
  int inventory = 0;
  game.DisableRendering(&map);
  game.DisableRendering(&map);
  game.DisableRendering(&inventory);
  // The map disabled rendering twice, but one call is enough to take that back. The inventory
  // still keeps the camera off.
  game.EnableRendering(&map);
  EXPECT_FALSE(camera->Enabled());
  game.EnableRendering(&inventory);
  EXPECT_TRUE(camera->Enabled());
}

TEST_F(CameraTest, StopsRenderingBehindAnOpaquePanel) {
  engine::Template film = engine::MakeTemplate(
      R"({"components": {"CanvasGroup": {}, "ScreenOverlayPanel": {"canvasGroup": "."}}})");
  engine::SceneObject& panel = film.Create();
  auto draws = [&](float alpha) {
    panel.Get<engine::CanvasGroup>()->SetAlpha(alpha);
    world.Frames(1);
    return camera->Enabled();
  };
  EXPECT_TRUE(draws(0.99f));
  EXPECT_FALSE(draws(1));
  EXPECT_TRUE(draws(0.99f)) << "the world is visible while the panel fades";
  EXPECT_FALSE(draws(1));
  panel.SetActive(false);
  // No frame runs in between: a deactivated panel must release the camera at once.
  EXPECT_TRUE(camera->Enabled());
  panel.SetActive(true);
  EXPECT_FALSE(draws(1));
  panel.Destroy();
  world.Frames(1);
  EXPECT_TRUE(camera->Enabled());
}

TEST_F(CameraTest, ShakesByDistanceAndReturnsToItsPosition) {
  // Shakes the camera from the given place and returns its greatest distance from rest. The shake
  // must be over within 20 frames.
  auto farthest = [this](Vector2 place) {
    GlobalEvents::CallShake(100, place);
    // The shake moves the camera during the call already, so this first position counts too.
    float most = camera->Object().LocalPosition().Length();
    for (int i = 0; i < 20; ++i) {
      world.Frames(1);
      most = std::max(most, camera->Object().LocalPosition().Length());
    }
    EXPECT_NEAR(camera->Object().LocalPosition().Length(), 0, 0.001f);
    return most;
  };
  EXPECT_GT(farthest({0, 0}), 1);
  EXPECT_GT(farthest({400, 0}), 0.1f);
  // The camera stands at the origin. A shake 400 units away still reaches it, but one 501 units
  // away doesn't.
  EXPECT_NEAR(farthest({501, 0}), 0, 0.001f);
  Settings::ScreenShake.SetValue(false);
  EXPECT_NEAR(farthest({0, 0}), 0, 0.001f);
  // The setting is shared by the whole program, so it must be turned on again for the shake below
  // and for later tests.
  Settings::ScreenShake.SetValue(true);

  // If the camera is deactivated during a shake, it must return to its position.
  GlobalEvents::CallShake(100);
  EXPECT_GT(camera->Object().LocalPosition().Length(), 0);
  camera->Object().SetActive(false);
  EXPECT_NEAR(camera->Object().LocalPosition().Length(), 0, 0.001f);
}

}  // namespace
}  // namespace game
