// The buttons for what one can take or use.
#include "engine/canvas/RectTransform.h"
#include "engine/picture/Camera.h"
#include "engine/picture/tiles/Tilemap.h"
#include "game/foundation/Rectangles.h"
#include "game/interface/messages/Interactions.h"
#include "game/presentation/camera/GameCamera.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

// In the lowest pit, where the camera can't follow any farther down.
engine::Vector2 LowestPlace(const engine::Tilemap& ground) {
  // Climbs each column from the bottom row up to the first cell without a tile and keeps the
  // lowest such cell. With the bottom row at -10 and three tiles above each other, a column gives
  // -7. The start value lies above the bounds, so the first column that counts replaces it.
  const engine::CellRange& all = ground.CellBounds();
  engine::Cell lowest{all.min.x, all.max.y + 1};
  for (int x = all.min.x; x < all.max.x; ++x) {
    int y = all.min.y;
    while (ground.ShapeAt({x, y})) ++y;
    // A column whose bottom cell is empty has no floor there and is left out.
    if (all.min.y < y && y < lowest.y) lowest = {x, y};
  }
  return ground.Object().Position() + engine::Tilemap::CellToLocal(lowest);
}

class InteractionsTest : public RealGameTest, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Places, InteractionsTest,
                         testing::Values("town", "field", "crypt", "oldwood", "workings", "leaves",
                                         "ring", "desk", "unwritten/to_50", "unwritten/to_100"),
                         [](const auto& each) {
                           // Test names can't contain a slash, so "unwritten/to_50" becomes "50".
                           // Without an underscore find gives npos, and npos + 1 wraps to 0, which
                           // keeps the whole name.
                           const std::string place = each.param;
                           return place.substr(place.find('_') + 1);
                         });

TEST_P(InteractionsTest, TheyNeverCoverTheHero) {
  const std::string place = GetParam();
  if (place == "town") {
    LocationManager::Instance()->LoadLastRespawnLocation();
    Run(2);
  } else if (place.starts_with("unwritten")) {
    assets.Get<engine::Template>("devtools/" + place)->Create();
    Run(2);
  } else {
    Travel(place);
  }
  const auto& camera = *engine::Camera::Main();
  for (const auto* each : app.world.scene.FindAll<CameraResizer>(true)) {
    // Takes the widest view that a resizer in this place asks for, and never less than the current
    // one.
    camera.Object().Get<GameCamera>()->ChangeCameraSize(std::max(each->size, camera.halfHeight));
  }
  const engine::Vector2 foot =
      LowestPlace(LocationManager::Instance()->CurrentLocation()->Ground());
  // The way from the hero's feet to his position. Adding it to foot puts his feet, not his centre,
  // on the ground.
  const engine::Vector2 body = player->Object().Position() - player->GetButtomPosition();
  // 150 steps of 0.02 give the camera 3 seconds to arrive, while the hero is put back in each step
  // so that nothing carries him off.
  for (int i = 0; i < 150; ++i) {
    player->Object().SetPosition(foot + body);  // whatever there is down there
    Run(0.02);
  }
  float top = 0;
  for (engine::SceneObject* each : In<InteractorUI>("Interactions").Object().Children()) {
    // With all buttons shown the stack is as high as it can get. The short run afterwards lets the
    // layout follow before the rectangles are measured.
    each->SetActive(true);
  }
  Run(0.02);
  for (engine::SceneObject* each : In<InteractorUI>("Interactions").Object().Children()) {
    top = std::max(top, GetWorldRect(*each->Get<engine::RectTransform>()).max.y);
  }
  EXPECT_GE(camera.WorldToScreen().Point(foot).y, top);
}

}  // namespace
}  // namespace game
