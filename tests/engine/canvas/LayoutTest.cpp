/*
 * Checks where layout groups put their children and how panels adapt to their content. The fixture
 * has a panel of 200 x 100 units. Tests add children and a group to it, change settings, and
 * compare the text from Places, which first runs a frame so that the layout is up to date.
 */
#include "engine/canvas/ContentSizeFitter.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/LayoutGroup.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace engine {
namespace {

struct LayoutTest : CanvasTest {
  RectTransform& panel = MakeRect({{0, 0}, {200, 100}});

  RectTransform& Child(Vector2 size) { return MakeRect({{0, 0}, size}, &panel.Object()); }
  // Where the children lie in the panel. For each child: "left,top width x height".
  std::string Places() {
    world.Frame(0);
    std::string places;
    for (SceneObject* child : panel.Object().Children()) {
      auto& rect = *child->Get<RectTransform>();
      Vector2 corner = child->Position() + rect.LocalRect().min;
      char text[64];
      // Positions count upwards, but the text tells the distance from the top of the panel, whose
      // height is 100. A child 10 high with its lower edge at 87 is at 100 - 87 - 10 = 3.
      std::snprintf(text, sizeof text, "%g,%g %gx%g; ", corner.x, 100 - corner.y - rect.Height(),
                    rect.Width(), rect.Height());
      places += text;
    }
    return places;
  }
};

TEST_F(LayoutTest, RowsAndColumns) {
  Child({20, 10});
  RectTransform& last = Child({30, 40});
  // Another pivot than that of the first child must not change where the rectangle lies.
  last.SetPivot({1, 0.5f});
  auto& row = panel.Object().Add<HorizontalLayoutGroup>();
  row.SetPadding({.left = 5, .right = 10, .top = 3, .bottom = 7});
  row.SetSpacing({2, 0});
  EXPECT_EQ(Places(), "5,3 20x10; 27,3 30x40; ");
  row.SetChildAlignment(Alignment::LowerRight);
  // From the right: 200 - 10 - 30 = 160, then 160 - 2 - 20 = 138. The lower edges lie 7 above the
  // panel's.
  EXPECT_EQ(Places(), "138,83 20x10; 160,53 30x40; ");

  // Stretched children share the width equally. Only the child whose LayoutElement sets a preferred
  // width keeps that width.
  row.SetStretch(true, true);
  // Padding and spacing leave 200 - 15 - 2 = 183 units for two children, so 91.5 for each.
  EXPECT_EQ(Places(), "5,3 91.5x90; 98.5,3 91.5x90; ");
  auto& element = last.Object().Add<LayoutElement>();
  element.SetPreferredWidth(30.0f);
  EXPECT_EQ(Places(), "5,3 153x90; 160,3 30x90; ");
  panel.SetWidth(100);
  EXPECT_EQ(Places(), "5,3 53x90; 60,3 30x90; ");
  element.SetPreferredWidth(-5.0f);
  // A negative width counts as 0, but the spacing of 2 remains: 85 - 2 = 83.
  EXPECT_EQ(Places(), "5,3 83x90; 90,3 0x90; ");
  element.SetIgnoresLayout(true);
  // The ignored child now costs no spacing either, and stays where it was.
  EXPECT_EQ(Places(), "5,3 85x90; 90,3 0x90; ");
}

TEST_F(LayoutTest, Grids) {
  for (int i = 0; i < 5; ++i) Child({1, 1});
  auto& grid = panel.Object().Add<GridLayoutGroup>();
  grid.SetCellSize({40, 20});
  grid.SetSpacing({10, 5});
  // Four cells need 4 * 40 + 3 * 10 = 190 of 200 units, so the fifth starts a new row.
  EXPECT_EQ(Places(), "0,0 40x20; 50,0 40x20; 100,0 40x20; 150,0 40x20; 0,25 40x20; ");
  grid.SetConstraint(GridConstraint::FixedColumns);
  EXPECT_EQ(Places(), "0,0 40x20; 50,0 40x20; 0,25 40x20; 50,25 40x20; 0,50 40x20; ");
  grid.SetConstraint(GridConstraint::FixedRows);
  grid.SetChildAlignment(Alignment::MiddleCenter);
  // Two rows for five cells make three columns. The block of 140 x 45 is centered: (200 - 140) / 2
  // = 30 and (100 - 45) / 2 = 27.5.
  EXPECT_EQ(Places(),
            "30,27.5 40x20; 80,27.5 40x20; 130,27.5 40x20; 30,52.5 40x20; 80,52.5 40x20; ");
  panel.Object().Add<ContentSizeFitter>().SetFits(true, true);
  world.Frame(0);
  EXPECT_EQ(panel.Size(), Vector2(140, 45));
}

// When a text gets narrower, it wraps into more lines and needs more height. The panel around the
// text has to grow, too.
TEST_F(LayoutTest, PanelsGrowWithTheirTexts) {
  auto& column = panel.Object().Add<VerticalLayoutGroup>();
  column.SetStretch(true, false);
  // Without SetFits, only the height follows the content. The width stays at 200, as the label
  // shows below.
  panel.Object().Add<ContentSizeFitter>();
  auto& label = Make<Label>({{0, 0}, {1, 1}}, &panel.Object());
  auto& inner = Make<VerticalLayoutGroup>({{0, 0}, {1, 1}}, &panel.Object());
  MakeRect({{0, 0}, {10, 25}}, &inner.Object());
  label.SetText("one line");
  world.Frame(0);
  float line = label.TextSize().y;
  EXPECT_NEAR(panel.Height(), line + 25, 0.01f);
  EXPECT_EQ(label.Rect().Width(), 200);
  // Slightly too narrow for the text, which forces a second line.
  panel.SetWidth(label.TextSize().x - 5);
  world.Frame(0);
  EXPECT_NEAR(panel.Height(), 2 * line + 25, 0.01f);
  // An inactive child takes no space, so its 25 units disappear from the height.
  inner.Object().SetActive(false);
  world.Frame(0);
  EXPECT_NEAR(panel.Height(), 2 * line, 0.01f);
}

}  // namespace
}  // namespace engine
