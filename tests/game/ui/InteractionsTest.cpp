// Tests the buttons that appear for things that the hero can take or use.
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "game/foundation/Rectangles.h"
#include "game/presentation/camera/GameCamera.h"
#include "game/ui/messages/Interactions.h"
#include "tests/game/world/RealPlacesTest.h"

namespace game {
namespace {

// Returns the lowest point of the ground. Here the hero is closest to the lower edge of the screen,
// because the camera can't move further down.
engine::Vector2 LowestPlace(const engine::Tilemap& ground) {
  const engine::CellRange& all = ground.CellBounds();
  engine::Cell lowest{all.min.x, all.max.y + 1};
  for (int x = all.min.x; x < all.max.x; ++x) {
    int y = all.min.y;
    while (ground.ShapeAt({x, y})) ++y;
    if (all.min.y < y && y < lowest.y) lowest = {x, y};
  }
  return ground.Object().Position() + engine::Tilemap::CellToLocal(lowest);
}

// The town is left out here, because it never shows three buttons at a time (see the last test).
std::vector<std::string> PlacesWithLoot() {
  std::vector<std::string> places = AllPlaces();
  std::erase(places, "larkmoor");
  return places;
}

class InteractionsTest : public RealPlacesTest, public testing::WithParamInterface<std::string> {};
INSTANTIATE_TEST_SUITE_P(Place, InteractionsTest, testing::ValuesIn(PlacesWithLoot()), NameOfPlace);

TEST_P(InteractionsTest, ButtonsNeverCoverTheHero) {
  Enter(GetParam());
  const auto& camera = *engine::Camera::Main();
  for (const auto* each : app.world.scene.FindAll<CameraResizer>(true)) {
    camera.Object().Get<GameCamera>()->ChangeCameraSize(std::max(each->size, camera.halfHeight));
  }
  const engine::Vector2 foot =
      LowestPlace(LocationManager::Instance()->CurrentLocation()->Ground());
  const engine::Vector2 body = player->Object().Position() - player->GetButtomPosition();
  for (int i = 0; i < 150; ++i) {
    // Set the position again in each frame, because something down there may move the hero.
    player->Object().SetPosition(foot + body);
    Run(0.02);
  }
  float top = 0;
  for (engine::SceneObject* each : In<InteractorUI>("Interactions").Object().Children()) {
    each->SetActive(true);
  }
  Run(0.02);
  for (engine::SceneObject* each : In<InteractorUI>("Interactions").Object().Children()) {
    top = std::max(top, GetWorldRect(*each->Get<engine::RectTransform>()).max.y);
  }
  EXPECT_GE(camera.WorldToScreen().Point(foot).y, top);
}

class InteractionsInTown : public RealPlacesTest {};

// The ground in town is so low that a third button would cover the hero.
TEST_F(InteractionsInTown, AreNeverThree) {
  Enter("larkmoor");
  for (float x = 24; x < 1690; x += 4) {
    player->Object().SetPosition({x, 84});
    Run(0.1);
    const auto buttons = In<InteractorUI>("Interactions").Object().Children();
    EXPECT_LT(std::ranges::count_if(buttons, [](const auto* each) { return each->IsActive(); }), 3)
        << x;
  }
}

}  // namespace
}  // namespace game
