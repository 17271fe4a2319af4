/*
 * Holds two independent layout helpers. The column keeps its own list of children, and Add and
 * Remove update the list and the parent before they place everything again. The grid helper works
 * out one cell size from the canvas's reference resolution, at Start and whenever it is called.
 */
#include "game/ui/deprecated/Layouts.h"

#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(AnimatedVerticalLayout);
ENGINE_CLASS(GridLayoutAutoExpand);

void AnimatedVerticalLayout::Describe(engine::Description<AnimatedVerticalLayout>& d) {
  d.Needed("thisTransform", &AnimatedVerticalLayout::thisTransform)
      .Field("distanceBetween", &AnimatedVerticalLayout::distanceBetween)
      .Field("offset", &AnimatedVerticalLayout::offset)
      .Field("children", &AnimatedVerticalLayout::children);
}

void AnimatedVerticalLayout::Add(engine::RectTransform& child) {
  children.push_back(&child);
  child.Object().SetParent(&thisTransform->Object());
  Align();
}

void AnimatedVerticalLayout::Remove(engine::RectTransform& child, engine::SceneObject& newParent) {
  std::erase(children, &child);
  child.Object().SetParent(&newParent);
  Align();
}

void AnimatedVerticalLayout::Align() {
  // Empty references must go first, because the loop reads the height of each child.
  std::erase_if(children, [](const auto& child) { return !child; });
  // Starts at the top edge, measured from the middle of the parent. Each child is placed by its
  // middle: with a height of 200, no offset, a gap of 10 and two children 40 high, y starts at 100
  // and the children land at 80 and 30.
  float y = thisTransform->Height() / 2 + offset.y;
  for (auto& child : children) {
    float half = child->Height() / 2;
    y -= half;
    child->SetAnchoredPosition({offset.x, y});
    y -= half + distanceBetween;
  }
}

void GridLayoutAutoExpand::Describe(engine::Description<GridLayoutAutoExpand>& d) {
  d.Field("gridLayout", &GridLayoutAutoExpand::gridLayout)
      .Needed("canvasScaler", &GridLayoutAutoExpand::canvasScaler)
      .Field("amountPerRow", &GridLayoutAutoExpand::amountPerRow);
}

void GridLayoutAutoExpand::RecalculateGridLayout() {
  if (!gridLayout) return;
  // Both counts are kept at 1 or more because they serve as divisors below.
  int columns = std::max(amountPerRow, 1);
  int rows = std::max(static_cast<int>(gridLayout->Object().Children().size()) / columns, 1);
  gridLayout->SetConstraint(engine::GridConstraint::FixedRows);
  gridLayout->SetConstraintCount(rows);
  engine::Vector2 count{static_cast<float>(columns), static_cast<float>(rows)};
  engine::Vector2 screen = canvasScaler->ReferenceResolution();
  engine::Vector2 spacing = gridLayout->Spacing();
  // Takes off the gaps, one fewer than the cells, and divides the rest. A width of 1920 with 3
  // columns and a spacing of 30 gives (1920 - 60) / 3 = 620.
  gridLayout->SetCellSize({(screen.x - spacing.x * (count.x - 1)) / count.x,
                           (screen.y - spacing.y * (count.y - 1)) / count.y});
}

}  // namespace game
