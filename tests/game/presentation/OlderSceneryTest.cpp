/*
 * Checks older components that move scenery: parallax layers that follow a camera, rotators that
 * share a rhythm, and a curved path. Each test places plain objects in an empty world and compares
 * positions or rotations after a few frames.
 */
#include "engine/object/SceneObject.h"
#include "game/presentation/deprecated/Motions.h"
#include "game/presentation/deprecated/Parallax.h"
#include "game/presentation/deprecated/Synchronized.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using engine::Vector2;

struct OlderSceneryTest : testing::Test {
  engine::TestWorld world;
};

TEST_F(OlderSceneryTest, LayersLagBehindTheCameraAndRepeat) {
  engine::SceneObject& camera = world.scene.Create("camera");
  struct {
    float effect;
    bool repeats;
    // A layer moves by the camera's position times the effect, and jumps by its length once the
    // camera has left it behind. The jump shows one frame later, so some camera positions come
    // twice. With effect 0.5 and camera 201, the layer is at 100.5. The distance of 201 - 100.5 =
    // 100.5 exceeds 100, so the next frame shows 200.5.
    std::vector<std::pair<float, float>> cameraAndLayer;
  } cases[] = {
      {0.5f, true, {{201, 100.5f}, {201, 200.5f}, {0, 100}, {-1, 99.5f}, {-1, -0.5f}}},
      {0, true, {{90, 0}, {101, 0}, {101, 100}, {-1, 100}, {-1, 0}}},
      {0, false, {{101, 0}, {500, 0}}},
      {1, true, {{500, 500}, {9000, 9000}}},
  };
  for (const auto& [effect, repeats, steps] : cases) {
    camera.SetPosition({0, 0});
    auto& layer = world.Make<Parallax>();
    layer.parallaxEffect = effect;
    layer.lengthType = SpriteLengthType::Custom;
    layer.length = 100;
    layer.DoNotRepeat = !repeats;
    layer.Initialize(camera);
    for (auto [cameraX, layerX] : steps) {
      camera.SetPosition({cameraX, 0});
      world.Frames(1);
      EXPECT_EQ(layer.Object().Position().x, layerX) << effect << " at " << cameraX;
    }
    layer.Object().Destroy();
  }
}

TEST_F(OlderSceneryTest, WithoutASpriteNothingRepeats) {
  engine::SceneObject& camera = world.scene.Create("camera");
  auto& layer = world.Make<Parallax>();
  auto& free = world.Make<ParallaxXY>();
  layer.Initialize(camera);
  free.Initialize(camera);
  camera.SetPosition({900, 0});
  world.Frames(3);
  for (engine::Component* each : std::initializer_list<engine::Component*>{&layer, &free}) {
    // The camera is 900 units away, so a layer that repeated to keep up with it would be far
    // beyond 10.
    EXPECT_LT(each->Object().Position().x, 10);
  }
}

TEST_F(OlderSceneryTest, RotatorsWithTheSameSeedTurnTogether) {
  SynchronizedRotator* wheels[2];
  for (auto*& wheel : wheels) {
    wheel = &world.Make<SynchronizedRotator>();
    wheel->seed = 7;
    // The first wheel ends up 1 second old and the second 0.5, so their rotations agree only if
    // age does not matter.
    world.Run(0.5);
  }
  EXPECT_EQ(wheels[0]->Object().Rotation(), wheels[1]->Object().Rotation());
}

TEST_F(OlderSceneryTest, ACubicPathLeadsFromItsFirstPointToItsLast) {
  auto point = [this](Vector2 place) {
    engine::SceneObject& made = world.scene.Create("point");
    made.SetPosition(place);
    return &made;
  };
  auto& path = world.Make<CubicBezierPath>();
  path.point0 = point({0, 0});
  path.point1 = point({0, 40});
  path.point2 = point({80, 40});
  path.point3 = point({80, 0});
  EXPECT_EQ(path.Follow(0), (Vector2{0, 0}));
  // Halfway, the points weigh 1/8, 3/8, 3/8 and 1/8: x is 30 + 10 = 40 and y is 15 + 15 = 30.
  EXPECT_EQ(path.Follow(0.5f), (Vector2{40, 30}));
  EXPECT_EQ(path.Follow(1), (Vector2{80, 0}));
}

}  // namespace
}  // namespace game
