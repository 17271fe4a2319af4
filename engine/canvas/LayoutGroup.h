#pragma once

#include <vector>

#include "engine/canvas/Layout.h"
#include "engine/content/Enum.h"

namespace engine {

// Arranges the children of its object, once a frame and only when something has changed.
// Inactive children take no room.
class LayoutGroup : public Component, public ILayoutSized {
 public:
  const Margins& Padding() const { return padding; }
  void SetPadding(const Margins& margins);
  // Between neighbours, across and down.
  Vector2 Spacing() const { return spacing; }
  void SetSpacing(Vector2 newSpacing);
  // Where the children stand when there is more room than they need.
  void SetChildAlignment(Alignment newAlignment);

  virtual void Arrange(Axis axis) = 0;

  static void Describe(Description<LayoutGroup>& d);

 protected:
  void OnEnable() override { MarkLayout(); }
  void OnDisable() override { MarkLayout(); }
  void MarkLayout() const;

  RectTransform& Rect() const { return Object().GetOrAdd<RectTransform>(); }
  std::vector<RectTransform*> Children() const;
  // Between the margins.
  float InnerSize(Axis axis) const;
  // How much of the spare room lies before the children.
  float AlignmentAlong(Axis axis) const;

 private:
  Margins padding;
  Vector2 spacing;
  Alignment alignment = Alignment::UpperLeft;
};

// Children side by side, or one below the other.
class LinearLayoutGroup : public LayoutGroup {
 public:
  // Children fill the group's width or height. Along the row, those share what is left that have no
  // layout element to fix their size.
  void SetStretch(bool width, bool height);

  std::optional<float> PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

  static void Describe(Description<LinearLayoutGroup>& d);

 protected:
  explicit LinearLayoutGroup(Axis along) : row(along) {}

 private:
  bool Stretches(Axis axis) const { return axis == Axis::X ? stretchWidth : stretchHeight; }
  float BaseSize(const RectTransform& child, Axis axis) const;

  Axis row;
  bool stretchWidth = false;
  bool stretchHeight = false;
};

class HorizontalLayoutGroup : public LinearLayoutGroup {
 public:
  HorizontalLayoutGroup() : LinearLayoutGroup(Axis::X) {}
  static void Describe(Description<HorizontalLayoutGroup>& d);
};

class VerticalLayoutGroup : public LinearLayoutGroup {
 public:
  VerticalLayoutGroup() : LinearLayoutGroup(Axis::Y) {}
  static void Describe(Description<VerticalLayoutGroup>& d);
};

// None: as many columns as fit.
ENGINE_ENUM(GridConstraint, int, None, FixedColumns, FixedRows);

// Children in cells of one size, row by row from the upper left.
class GridLayoutGroup : public LayoutGroup {
 public:
  Vector2 CellSize() const { return cellSize; }
  void SetCellSize(Vector2 size);
  GridConstraint Constraint() const { return constraint; }
  void SetConstraint(GridConstraint newConstraint);
  int ConstraintCount() const { return constraintCount; }
  void SetConstraintCount(int count);

  std::optional<float> PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

  static void Describe(Description<GridLayoutGroup>& d);

 private:
  // How many columns (X) or rows (Y) there are.
  int Count(Axis axis, int children) const;
  float SizeOf(Axis axis, int count) const;

  Vector2 cellSize{100, 100};
  GridConstraint constraint = GridConstraint::None;
  int constraintCount = 2;
};

}  // namespace engine
