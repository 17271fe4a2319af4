/*
 * Tests older widgets: a tick, a bar, and two components that compute sizes. Each test builds its
 * element from JSON and reads the result without running a frame, so the widgets must update
 * within the call that changes them.
 */
#include "engine/canvas/Image.h"
#include "engine/canvas/LayoutGroup.h"
#include "game/presentation/deprecated/PrivateSlider.h"
#include "game/presentation/deprecated/Ticks.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

using engine::Vector2;

// The event for the new state comes before Changed, and OnClick flips the value, here from false
// to true.
TEST_F(InterfaceTest, AnOldTickRaisesEventsForEachValue) {
  auto& tick = Build<TickOld>(R"({"components": {"TickOld": {}}})");
  Log log;
  tick.onSelected.Add(&log, &Log::On);
  tick.onUnselected.Add(&log, &Log::Off);
  tick.Changed.Add(&log, &Log::Value);
  tick.SetValue(false);
  tick.OnClick();
  EXPECT_EQ(log.Take(), "off false on true ");
}

// The text rounds up, so 561 of 1000 reads 57%, while the image is filled by the exact 0.561.
TEST_F(InterfaceTest, AnOldBarShowsAFraction) {
  auto& share = Build<PrivateSlider>(R"({"components": {"Image": {"kind": "Filled"},
      "PrivateSlider": {"fill": ".", "perText": "Text"}},
      "children": [{"name": "Text", "components": {"Label": {}}}]})");
  share.SetMax(1000);
  share.SetCurrentNum(561);
  EXPECT_EQ(TextOf(share.Object()), "57%");
  EXPECT_FLOAT_EQ(share.Object().Get<engine::Image>()->FillAmount(), 0.561f);
}

// Padding leaves 300 by 190 of the grid. Four columns with three gaps of 4 are (300 - 12) / 4 = 72
// wide, and three rows with two gaps of 2 are (190 - 4) / 3 = 62 high. If just one count is known,
// the cells are square; if neither is, they stay 100 by 100.
TEST_F(InterfaceTest, CellsFillTheirGrid) {
  struct {
    const char* grid;
    const char* maximiser;
    Vector2 cell;
  } cases[] = {
      {R"(, "constraint": "FixedColumns", "constraintCount": 4)",
       R"("numRowsOverride": 3)",
       {72, 62}},
      {R"(, "constraint": "FixedColumns", "constraintCount": 4)", "", {72, 72}},
      {R"(, "constraint": "FixedRows", "constraintCount": 3)", "", {62, 62}},
      {"", R"("numColumnsOverride": 2, "numRowsOverride": 2)", {148, 94}},
      {"", "", {100, 100}},
  };
  for (const auto& [grid, maximiser, cell] : cases) {
    auto& group = Build<engine::GridLayoutGroup>(
        std::string(R"({"components": {"RectTransform": {"sizeDelta": [320, 200]},
            "GridLayoutGroup": {"spacing": [4, 2],
              "padding": {"left": 10, "right": 10, "top": 5, "bottom": 5})") +
        grid + R"(}, "GridLayoutMaximiser": {)" + maximiser + "}}}");
    EXPECT_EQ(group.CellSize(), cell) << grid << maximiser;
  }
}

// The sizes are percentages: 50% of 200 is 100 and 10% of 100 is 10. The element must follow its
// new parent at once.
TEST_F(InterfaceTest, ElementsKeepTheirShareOfTheParent) {
  auto& parent = MakeRect({{0, 0}, {200, 100}});
  auto& made = Build(
      R"({"components": {"RectTransform": {}, "UIElementResizer": {"sizePerX": 50, "sizePerY": 10}}})");
  made.SetParent(&parent.Object());
  EXPECT_EQ(made.Get<engine::RectTransform>()->Size(), (Vector2{100, 10}));
}

}  // namespace
}  // namespace game
