/*
 * Measures and places the children of a group, one axis per call. PreferredSize and Arrange both
 * start from Children(), so they agree on which children count. Linear groups add up sizes along
 * their row and take the largest across it; grids derive everything from the cell size and the
 * number of columns or rows. Positions start at the padding, shifted by the part of the spare
 * space that the alignment asks for.
 */
#include "engine/canvas/LayoutGroup.h"

#include "engine/canvas/LayoutElement.h"
#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(HorizontalLayoutGroup);
ENGINE_CLASS(VerticalLayoutGroup);
ENGINE_CLASS(GridLayoutGroup);

void LayoutGroup::Describe(Description<LayoutGroup>& d) {
  d.Field("padding", &LayoutGroup::padding)
      .Field("spacing", &LayoutGroup::spacing)
      .Field("childAlignment", &LayoutGroup::alignment);
}

void LinearLayoutGroup::Describe(Description<LinearLayoutGroup>& d) {
  d.Base<LayoutGroup>()
      .Field("stretchWidth", &LinearLayoutGroup::stretchWidth)
      .Field("stretchHeight", &LinearLayoutGroup::stretchHeight);
}

void HorizontalLayoutGroup::Describe(Description<HorizontalLayoutGroup>& d) {
  d.Base<LinearLayoutGroup>();
}

void VerticalLayoutGroup::Describe(Description<VerticalLayoutGroup>& d) {
  d.Base<LinearLayoutGroup>();
}

void GridLayoutGroup::Describe(Description<GridLayoutGroup>& d) {
  d.Base<LayoutGroup>()
      .Field("cellSize", &GridLayoutGroup::cellSize)
      .Field("constraint", &GridLayoutGroup::constraint)
      .Field("constraintCount", &GridLayoutGroup::constraintCount);
}

void LayoutGroup::SetPadding(const Margins& margins) {
  padding = margins;
  MarkLayout();
}

void LayoutGroup::SetSpacing(Vector2 newSpacing) {
  spacing = newSpacing;
  MarkLayout();
}

void LayoutGroup::SetChildAlignment(Alignment newAlignment) {
  alignment = newAlignment;
  MarkLayout();
}

void LayoutGroup::MarkLayout() const {
  // Uses Get and not Rect(), which would add a missing RectTransform.
  if (auto* rect = Object().Get<RectTransform>()) rect->MarkLayout();
}

std::vector<RectTransform*> LayoutGroup::Children() const {
  std::vector<RectTransform*> children;
  for (SceneObject* child : Object().Children()) {
    if (!child->ActiveSelf()) continue;
    auto* element = child->Get<LayoutElement>();
    // A disabled LayoutElement can't take its child out of the group.
    if (element && element->Enabled() && element->IgnoresLayout()) continue;
    if (auto* rect = child->Get<RectTransform>()) children.push_back(rect);
  }
  return children;
}

float LayoutGroup::InnerSize(Axis axis) const {
  // Padding that is wider than the group leaves 0, not a negative size.
  return std::max(0.0f, Along(Rect().Size(), axis) - padding.Along(axis));
}

float LayoutGroup::AlignmentAlong(Axis axis) const {
  // Relies on the order of the Alignment values: three per row, rows from the top. Value 5 gives 5
  // % 3 = 2, so 1.0 along X, and 5 / 3 = 1, so 0.5 along Y.
  int index = static_cast<int>(alignment);
  return 0.5f * static_cast<float>(axis == Axis::X ? index % 3 : index / 3);
}

void LinearLayoutGroup::SetStretch(bool width, bool height) {
  stretchWidth = width;
  stretchHeight = height;
  MarkLayout();
}

// The size of a child before spare space is shared out: its preferred size. A child without a
// preferred size keeps its current size, unless the group stretches its children. In that case it
// begins at 0, because its current size is only the result of the last layout.
float LinearLayoutGroup::BaseSize(const RectTransform& child, Axis axis) const {
  float own = Stretches(axis) ? 0 : Along(child.Size(), axis);
  return std::max(0.0f, engine::PreferredSize(child, axis).value_or(own));
}

std::optional<float> LinearLayoutGroup::PreferredSize(Axis axis) const {
  float sum = 0;
  float largest = 0;
  auto children = Children();
  for (RectTransform* child : children) {
    float size = BaseSize(*child, axis);
    sum += size;
    largest = std::max(largest, size);
  }
  // Three children of 20 with a spacing of 5 need 60 + 10. The check for an empty list matters
  // because size() is unsigned: size() - 1 would wrap around to a huge number.
  if (!children.empty()) sum += Along(Spacing(), axis) * static_cast<float>(children.size() - 1);
  return Padding().Along(axis) + (axis == row ? sum : largest);
}

void LinearLayoutGroup::Arrange(Axis axis) {
  auto children = Children();
  float inner = InnerSize(axis);
  float align = AlignmentAlong(axis);
  float start = Padding().Before(axis);
  // Only a size from an enabled LayoutElement is fixed. A size that comes from text or from a
  // nested group still gives way to stretching.
  auto hasFixedSize = [axis](const RectTransform& child) {
    auto* element = child.Object().Get<LayoutElement>();
    return element && element->Enabled() && element->PreferredSize(axis);
  };

  // Across the row, each child is placed on its own. With an inner size of 100, a centred child of
  // 40 begins 30 after the padding. A child larger than the inner size gets a negative offset and
  // sticks out.
  if (axis != row) {
    for (RectTransform* child : children) {
      bool fills = Stretches(axis) && !hasFixedSize(*child);
      float size = fills ? inner : BaseSize(*child, axis);
      child->PlaceInLayout(axis, start + (inner - size) * align, size);
    }
    return;
  }

  // PreferredSize includes the padding and InnerSize doesn't, so the padding is added back: 200 +
  // 10 - 150 leaves 60. The result is negative if the children don't fit. The dereference relies
  // on this class's PreferredSize never returning an empty value.
  float spare = inner + Padding().Along(axis) - *PreferredSize(axis);
  auto sharing = Stretches(axis) ? std::count_if(children.begin(), children.end(),
                                                 [&](auto* child) { return !hasFixedSize(*child); })
                                 : 0;
  // A negative share shrinks the stretched children. If no child takes a share, the alignment
  // moves the whole row instead.
  float share = sharing > 0 ? spare / static_cast<float>(sharing) : 0;
  if (sharing == 0) start += spare * align;
  for (RectTransform* child : children) {
    float size = BaseSize(*child, axis);
    // Without stretching, share is 0 and the base size stays. The lower limit matters when space
    // is short: a child of 20 with a share of -25 gets 0.
    if (!hasFixedSize(*child)) size = std::max(0.0f, size + share);
    child->PlaceInLayout(axis, start, size);
    start += size + Along(Spacing(), axis);
  }
}

void GridLayoutGroup::SetCellSize(Vector2 size) {
  cellSize = size;
  MarkLayout();
}

void GridLayoutGroup::SetConstraint(GridConstraint newConstraint) {
  constraint = newConstraint;
  MarkLayout();
}

void GridLayoutGroup::SetConstraintCount(int count) {
  constraintCount = count;
  MarkLayout();
}

int GridLayoutGroup::Count(Axis axis, int children) const {
  // At least 1, because the count is used as a divisor below.
  int count = std::max(1, constraintCount);
  if (constraint == GridConstraint::None) {
    // The last column needs no spacing after it, so the room is extended by one spacing. With a
    // width of 320, cells of 100 and a spacing of 10, 330 / 110 gives 3 columns.
    float step = cellSize.x + Spacing().x;
    float room = InnerSize(Axis::X) + Spacing().x;
    // The small addend keeps a column that just fits from being lost to rounding. The upper limit
    // keeps the quotient within the range of int.
    count = step > 0 ? std::max(1, static_cast<int>(std::min(room / step + 0.001f, 1e6f))) : 1;
  }
  Axis given = constraint == GridConstraint::FixedRows ? Axis::Y : Axis::X;
  // The given axis has no more cells than children; the other one is rounded up. Seven children in
  // 3 columns need (7 + 2) / 3 = 3 rows.
  return axis == given ? std::min(count, std::max(1, children)) : (children + count - 1) / count;
}

float GridLayoutGroup::SizeOf(Axis axis, int count) const {
  // Without this, no cells would give minus one spacing.
  if (count == 0) return 0;
  auto cells = static_cast<float>(count);
  return cells * Along(cellSize, axis) + (cells - 1) * Along(Spacing(), axis);
}

std::optional<float> GridLayoutGroup::PreferredSize(Axis axis) const {
  auto children = static_cast<int>(Children().size());
  // Count returns at least 1 along the given axis, so an empty grid needs its own case to be only
  // as large as its padding.
  return Padding().Along(axis) + SizeOf(axis, children == 0 ? 0 : Count(axis, children));
}

void GridLayoutGroup::Arrange(Axis axis) {
  auto children = Children();
  if (children.empty()) return;
  auto total = static_cast<int>(children.size());
  // Needed for both axes, since a child's row also follows from the number of columns. Without a
  // constraint it depends on the group's width, so X must be laid out before Y.
  int columns = Count(Axis::X, total);
  float used = SizeOf(axis, Count(axis, total));
  float start = Padding().Before(axis) + (InnerSize(axis) - used) * AlignmentAlong(axis);
  for (int i = 0; i < total; ++i) {
    // Child 4 in a grid of 3 columns stands in column 4 % 3 = 1 and row 4 / 3 = 1, both counted
    // from 0.
    auto cell = static_cast<float>(axis == Axis::X ? i % columns : i / columns);
    float size = Along(cellSize, axis);
    children[static_cast<std::size_t>(i)]->PlaceInLayout(
        axis, start + cell * (size + Along(Spacing(), axis)), size);
  }
}

}  // namespace engine
