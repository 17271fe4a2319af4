#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/LayoutGroup.h"
#include "game/ui/deprecated/Layouts.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

TEST_F(InterfaceTest, AColumnClosesItsGaps) {
  auto& column = Build<AnimatedVerticalLayout>(R"({"components": {
      "RectTransform": {"sizeDelta": [100, 300]},
      "AnimatedVerticalLayout": {"thisTransform": ".", "offset": [5, -20]}}})");
  auto& first = MakeRect({{0, 0}, {20, 40}});
  auto& second = MakeRect({{0, 0}, {20, 60}});
  for (auto* each : {&first, &second}) {
    each->PinTo(engine::Alignment::MiddleCenter);
    column.Add(*each);
  }
  EXPECT_EQ(first.AnchoredPosition(), engine::Vector2(5, 110));
  EXPECT_EQ(second.AnchoredPosition(), engine::Vector2(5, 50));
  column.Remove(first, canvas.Object());
  EXPECT_EQ(second.AnchoredPosition(), engine::Vector2(5, 100));
}

// The grid has three cells in a row. It calculates the height of its cells from the full rows only:
// here from two, although the eight cells need three rows.
TEST_F(InterfaceTest, AGridFillsTheScreen) {
  auto& grid = Build<GridLayoutAutoExpand>(R"({"components": {"CanvasScaler": {},
      "GridLayoutGroup": {"spacing": [5, 10]},
      "GridLayoutAutoExpand": {"gridLayout": ".", "canvasScaler": "."}}})");
  for (int i = 0; i < 8; ++i)
    world.scene.Create("cell", &grid.Object()).Add<engine::RectTransform>();
  world.Frames(1);
  EXPECT_EQ(grid.Object().Get<engine::GridLayoutGroup>()->CellSize(), engine::Vector2(210, 175));
}

}  // namespace
}  // namespace game
