/*
 * Checks scenery that moves, stretches or reacts to the camera. The fixture supplies a world with
 * rendering and assets, and each test places objects in it, lets frames pass or calls a component
 * directly, and then compares positions, sizes, colors or raised events. Time moves only when a
 * test runs frames, so the expected places can be worked out from the elapsed time. Moving things
 * are compared with a tolerance, because a frame seldom ends exactly on the wanted moment.
 */
#include "engine/content/Assets.h"
#include "engine/device/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/scenery/Background.h"
#include "game/presentation/scenery/Motions.h"
#include "game/presentation/scenery/MovingClounds.h"
#include "game/presentation/scenery/Stretching.h"
#include "game/presentation/visuals/VisualTrigger.h"
#include "tests/Templates.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::Vector2;

struct SceneryTest : testing::Test {
  engine::TestWorld world;
  // The world is declared first because members are built in that order, and both services are
  // added to it.
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();
  engine::Assets& assets = world.Add<engine::Assets>(std::vector<std::filesystem::path>{});
};

// A cloud moves as far as its sprite is wide, and then begins again. Without a sprite that distance
// is 0, so the cloud begins again in each frame.
TEST_F(SceneryTest, ACloudWithoutASpriteStays) {
  auto& cloud = world.Make<MovingClounds>();
  cloud.Speed = 100;
  world.Frames(3);
  EXPECT_LT(cloud.Object().Position().x, 10);
}

TEST_F(SceneryTest, ABackgroundIsAChildOfTheCamera) {
  engine::SceneObject& camera = world.scene.Create("camera");
  camera.SetPosition({50, 20});
  camera.SetLocalScale({2, 2});
  engine::Template backdrop = engine::MakeTemplate(R"({
    "components": {"Background": {"colorChanger": "."},
                   "ColorChanger": {"spriteRenderers": ["Sky"]}},
    "children": [{"name": "Sky", "components": {
      "SpriteRenderer": {"color": "#ffffffcc"},
      "Parallax": {"parallaxEffect": 1, "DoNotRepeat": true}}}]})");
  auto& background = *backdrop.Create().Get<Background>();
  // The position and scale of the camera differ from the defaults, so the checks below fail if the
  // background doesn't take them over.
  background.Initialize(camera, {1, 0, 0, 0.2f});
  EXPECT_EQ(background.Object().Parent(), &camera);
  EXPECT_EQ(background.Object().Position(), camera.Position());
  EXPECT_EQ(background.Object().Scale(), camera.Scale());
  // The alpha cc in the template is 204 / 255 = 0.8. The new color brings red, but its own alpha
  // of 0.2 must be ignored.
  EXPECT_EQ(background.Object().Find("Sky")->Get<engine::SpriteRenderer>()->color,
            (engine::Color{1, 0, 0, 0.8f}));
}

TEST_F(SceneryTest, ThingsMoveByThemselves) {
  auto& floating = world.Make<LevitationAnimation>();
  float lowest = 0;
  float highest = 0;
  for (int i = 0; i < 100; ++i) {
    world.Frames(1);
    lowest = std::min(lowest, floating.Object().Position().y);
    highest = std::max(highest, floating.Object().Position().y);
  }
  // 100 frames of 0.02 s are 2 s, which must contain both turning points at -3 and 3. The
  // tolerance covers frames that fall beside them.
  EXPECT_NEAR(lowest, -3, 0.21f);
  EXPECT_NEAR(highest, 3, 0.21f);

  engine::SceneObject& mirrored = world.scene.Create("mirrored");
  mirrored.SetLocalScale({-1, 1});
  mirrored.Add<Rotator>();
  world.Run(1);
  EXPECT_NEAR(mirrored.LocalRotation(), -5, 0.01f);
}

TEST_F(SceneryTest, WanderersComeHome) {
  // A fixed seed makes the random walk the same in each run.
  engine::SeedSharedRandom(3);
  auto& wanderer = world.Make<WanderAnimation>();
  wanderer.maxDistance = 60;
  float farthest = 0;
  for (int i = 0; i < 10000; ++i) {
    world.Frames(1);
    farthest = std::max(farthest, wanderer.Object().Position().Length());
  }
  // The wanderer may pass its limit of 60 before it turns back, so the test demands that it does
  // leave the circle but stays below 131.
  EXPECT_GT(farthest, 60);
  EXPECT_LT(farthest, 60 + 71);
}

TEST_F(SceneryTest, AgentsTakeTheirPathsInTurn) {
  auto point = [this](Vector2 place) {
    engine::SceneObject& made = world.scene.Create("point");
    made.SetPosition(place);
    return &made;
  };
  auto& bow = world.Make<QuadraticBezierPath>();
  bow.start = point({0, 0});
  bow.offset = point({50, 100});
  bow.end = point({100, 0});
  auto& line = world.Make<QuadraticBezierPath>();
  line.start = point({100, 0});
  line.offset = point({100, 15});
  line.end = point({100, 30});
  // Halfway, a quadratic curve weighs its points 1/4, 1/2 and 1/4. Here that gives x = 25 + 25 =
  // 50 and y = 50.
  EXPECT_EQ(bow.Follow(0.5f), (Vector2{50, 50}));
  engine::SceneObject& object = world.scene.Create("agent");
  object.Add<BezierAgent>([&](BezierAgent& agent) { agent.paths = {&bow, &line}; });
  // Each path takes about one second. After 0.52 s the agent is near the middle of the bow, and
  // after 1.52 s near the middle of the line, at y = 15. After 2.54 s it is on the bow again,
  // because the list of paths starts over.
  world.Run(0.52);
  EXPECT_NEAR(object.Position().y, 50, 1);
  world.Run(1);
  EXPECT_NEAR(object.Position().y, 15, 2);
  world.Run(1.02);
  EXPECT_NEAR(object.Position().y, 50, 3);
}

TEST_F(SceneryTest, StretchesFromPointToPoint) {
  engine::SceneObject& bolt = world.scene.Create("bolt");
  // The way from {1, 1} to {4, 5} is {3, 4}: its length is 5 and its angle is atan(4 / 3) = 53.13
  // degrees.
  bolt.Add<StretchBetween>().Stretch({1, 1}, {4, 5});
  EXPECT_NEAR(bolt.LocalScale().x, 5, 0.0001f);
  EXPECT_NEAR(bolt.Rotation(), 53.13f, 0.01f);
  EXPECT_EQ(bolt.Position(), (Vector2{1, 1}));

  // Stretching must also work between objects with different parents.
  engine::Template chain = engine::MakeTemplate(R"({"components": {
      "SpriteRenderer": {"fit": "Tiled", "size": [9, 2]}, "Stretcher": {"spriteRenderer": "."}}})");
  engine::SceneObject& link = chain.Create();
  // The hand is a child of the stretched and turned bolt, so local coordinates would give a wrong
  // length. In the world, {5, 0} and {1, 1} are sqrt(16 + 1) apart.
  engine::SceneObject& hand = world.scene.Create("hand", &bolt);
  hand.SetPosition({5, 0});
  link.Get<Stretcher>()->StretchBetween(hand, bolt);
  EXPECT_EQ(link.Position(), hand.Position());
  EXPECT_NEAR(link.Get<engine::SpriteRenderer>()->size.x, std::sqrt(17.0f), 0.001f);
  EXPECT_EQ(link.Get<engine::SpriteRenderer>()->size.y, 2);
}

TEST_F(SceneryTest, AScalableRaisesItsEventOnlyForRealChanges) {
  struct Fixer : engine::Tracked {
    std::vector<float> heard;
    void Hear(Vector2 scale) { heard.push_back(scale.x); }
  } fixer;
  auto& scalable = world.Make<Scalable>();
  scalable.ScaleChanged.Add(&fixer, &Fixer::Hear);
  // The first call raises the event even with scale 1. As a float, 2.000001 still differs from 2,
  // so the comparison needs a tolerance to leave it out.
  for (float scale : {1.0f, 2.0f, 2.0f, 2.000001f, 3.0f}) scalable.SetLocalScale({scale, scale});
  EXPECT_EQ(fixer.heard, (std::vector<float>{1, 2, 3}));
}

TEST_F(SceneryTest, TriggersRaiseEventsWhenTheyComeIntoView) {
  struct Spawner : engine::Tracked {
    std::string heard;
    void First() { heard += "first "; }
    void Seen() { heard += "seen "; }
    void Gone() { heard += "gone "; }
  } spawner;
  auto& camera = world.Make<engine::Camera>();
  engine::Sprite sprite;
  sprite.pixels = {{0, 0}, {64, 64}};
  auto& marker = world.Make<engine::SpriteRenderer>("marker");
  marker.SetSprite(&sprite);
  auto& trigger = marker.Object().Add<VisualTrigger>();
  trigger.BecameVisibleStart.Add(&spawner, &Spawner::First);
  trigger.BecameVisible.Add(&spawner, &Spawner::Seen);
  trigger.BecameInvisible.Add(&spawner, &Spawner::Gone);
  // The camera sees the marker, moves far away and returns. BecameVisibleStart is raised only the
  // first time, BecameVisible both times.
  for (float x : {0.0f, 5000.0f, 0.0f}) {
    camera.Object().SetPosition({x, 0});
    world.Frames(2);
  }
  EXPECT_EQ(spawner.heard, "first seen gone seen ");
  // The trigger makes its marker transparent, so the marker serves only as an area to be seen.
  EXPECT_EQ(marker.color.a, 0);
}

}  // namespace
}  // namespace game
