/*
 * Checks which renderers a camera sees, in which order they are painted and whose material they
 * use. The events are observed by a Watcher on the marker's object: After moves the marker, runs
 * one frame and returns what was logged since the last call. The sorting test reads the order from
 * the batches that Paint returns.
 */
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {
namespace {

// Writes "+" when the object comes into view and "-" when it leaves, so a string shows both the
// events and their order.
class Watcher : public Component {
 public:
  std::string log;

 protected:
  void OnVisible() override { log += "+"; }
  void OnInvisible() override { log += "-"; }
};

}  // namespace

class Visibility : public PictureTest {
 protected:
  Texture texture{10, 10};
  TestSprite sprite{texture, {{0, 0}, {10, 10}}};
  SpriteRenderer& marker = world.Make<SpriteRenderer>("marker");
  Watcher& watcher = marker.Object().Add<Watcher>();

  std::string After(Vector2 position) {
    marker.SetSprite(&sprite);
    marker.Object().SetPosition(position);
    world.Frames(1);
    // Empties the log as well, so that each call reports only its own step.
    return std::exchange(watcher.log, "");
  }
};

TEST_F(Visibility, IsReportedOnEveryChange) {
  EXPECT_EQ(After({500, 0}), "");  // the marker was never visible, so no event is raised
  // The view reaches to x = 160 and the sprite covers 155 to 165, so a part in view is enough. At
  // y = 95 it lies wholly above the upper edge at 90.
  EXPECT_EQ(After({155, 0}), "+");
  EXPECT_EQ(After({0, 0}), "");
  EXPECT_EQ(After({0, 95}), "-");
  // A transparent sprite still reports whether it is in view.
  marker.color.a = 0;
  EXPECT_EQ(After({0, 0}), "+");
  EXPECT_EQ(After({-175, 0}), "-");
  // Scaling the camera's object must not change what the camera shows. Only the field halfHeight
  // changes that.
  camera->Object().SetLocalScale({3, 3});
  EXPECT_EQ(After({200, 0}), "");
  // Twice the height also doubles the width: the view now reaches to x = 320 and includes 200.
  camera->halfHeight = 180;
  EXPECT_EQ(After({200, 0}), "+");
}

TEST_F(Visibility, FollowsACameraThatDoesntDraw) {
  EXPECT_EQ(After({0, 0}), "+");
  camera->SetEnabled(false);
  // A disabled camera still decides what is in view.
  EXPECT_EQ(After({0, 0}), "");
  EXPECT_EQ(After({500, 0}), "-");
  EXPECT_EQ(After({0, 0}), "+");
}

TEST_F(Visibility, IsNotReportedByInactiveObjects) {
  EXPECT_EQ(After({0, 0}), "+");
  marker.Object().SetActive(false);
  EXPECT_FALSE(marker.IsVisible());
  // Going inactive raises no "-", yet the visible state is cleared. That is why the marker reports
  // "+" again once it is active and back in view.
  EXPECT_EQ(After({500, 0}), "");
  marker.Object().SetActive(true);
  EXPECT_EQ(After({500, 0}), "");
  EXPECT_EQ(After({0, 0}), "+");
}

TEST_F(Visibility, CameraConvertsBetweenScreenAndWorld) {
  pictures.SetScreenSize({640, 360});
  camera->Object().SetPosition({100, 50});
  // 160 units to each side and 90 up and down around (100, 50). With 640 × 360 pixels, one unit is
  // two pixels, and the screen's origin is its lower left corner.
  EXPECT_EQ(camera->View(), Rect({-60, -40}, {260, 140}));
  EXPECT_EQ(camera->ScreenToWorld({0, 0}), Vector2(-60, -40));
  EXPECT_EQ(camera->WorldToScreen(Vector2{100, 50}), Vector2(320, 180));
  EXPECT_EQ(camera->ScreenToWorld(camera->WorldToScreen(Vector2{7, 9})), Vector2(7, 9));
}

// Renderers are sorted by layer, then by order, then by the time at which they were added. All
// renderers in a SortingGroup count as one.
TEST_F(Visibility, RenderersAreSortedByLayerAndOrder) {
  marker.Object().Destroy();
  std::vector<std::unique_ptr<Texture>> textures;
  std::vector<std::unique_ptr<TestSprite>> sprites;
  std::map<const Texture*, char> names;
  auto add = [&](char name, const char* layer, int order, SceneObject* parent = nullptr) {
    // Own textures keep the renderers in separate batches, and the texture tells which letter a
    // batch stands for. The pointers keep the addresses stable while the vectors grow.
    textures.push_back(std::make_unique<Texture>(1, 1));
    sprites.push_back(std::make_unique<TestSprite>(*textures.back(), Rect{{0, 0}, {1, 1}}));
    names[textures.back().get()] = name;
    auto& renderer = world.scene.Create("it", parent).Add<SpriteRenderer>();
    renderer.SetSprite(sprites.back().get());
    renderer.SetSortingLayer(layer);
    renderer.SetSortingOrder(order);
  };
  auto& group = world.Make<SortingGroup>("group");
  group.sortingOrder = 2;
  add('a', "Front", 0);
  add('b', "Default", 3);
  add('c', "Default", 1);
  add('d', "Default", 1);
  add('e', "Front", 9, &group.Object());
  add('f', "Background", 0, &group.Object());
  add('g', "Ground", 100);
  world.Frames(1);
  std::string order;
  for (const DrawList::Batch& batch : pictures.Paint().Batches())
    order += names[batch.texture.Get()];
  // The group stands with order 2 between "d" and "b". Inside it, "f" comes before "e" by layer,
  // but neither leaves the group for the layer it names.
  EXPECT_EQ(order, "gcdfeba");
}

TEST_F(Visibility, OwnMaterialsAreNotShared) {
  Material shared;
  shared.shader = "Dissolve";
  auto& other = world.Make<SpriteRenderer>();
  marker.SetMaterial(&shared);
  other.SetMaterial(&shared);
  marker.OwnMaterial().floats["_Alpha"] = 0.5f;
  EXPECT_EQ(marker.Material()->shader, "Dissolve");
  // A second call must return the material that the first one made, not another copy.
  EXPECT_EQ(&marker.OwnMaterial(), marker.Material().Get());
  EXPECT_TRUE(other.Material() == &shared);
  EXPECT_TRUE(shared.floats.empty());
}

}  // namespace engine
