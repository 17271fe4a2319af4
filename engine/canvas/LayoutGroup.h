#pragma once

#include <vector>

#include "engine/canvas/Layout.h"
#include "engine/content/Enum.h"

namespace engine {

// Base class of components that arrange the children of their object. That happens once per frame,
// if anything has changed. Inactive children take up no space.
class LayoutGroup : public Component, public ILayoutSized {
 public:
  const Margins& Padding() const { return padding; }
  void SetPadding(const Margins& margins);
  // The space between neighbouring children: x between columns, y between rows.
  Vector2 Spacing() const { return spacing; }
  void SetSpacing(Vector2 newSpacing);
  // Where the children stand if there is more space than they need.
  void SetChildAlignment(Alignment newAlignment);

  virtual void Arrange(Axis axis) = 0;

  static void Describe(Description<LayoutGroup>& d);

 protected:
  void OnEnable() override { MarkLayout(); }
  void OnDisable() override { MarkLayout(); }
  void MarkLayout() const;

  RectTransform& Rect() const { return Object().GetOrAdd<RectTransform>(); }
  std::vector<RectTransform*> Children() const;
  // The size of the group without its padding.
  float InnerSize(Axis axis) const;
  // Which part of the spare space lies before the first child, from 0 to 1: 0.5 centres the
  // children.
  float AlignmentAlong(Axis axis) const;

 private:
  Margins padding;
  Vector2 spacing;
  Alignment alignment = Alignment::UpperLeft;
};

// Arranges children side by side, or one below the other.
class LinearLayoutGroup : public LayoutGroup {
 public:
  // Whether the children are stretched to fill the group's width or height. For example, children
  // that stand side by side share the spare width equally, and each of them gets the whole height.
  // A child whose LayoutElement sets a size keeps that size.
  void SetStretch(bool width, bool height);

  std::optional<float> PreferredSize(Axis axis) const override;
  void Arrange(Axis axis) override;

  static void Describe(Description<LinearLayoutGroup>& d);

 protected:
  explicit LinearLayoutGroup(Axis along) : row(along) {}

 private:
  bool Stretches(Axis axis) const { return axis == Axis::X ? stretchWidth : stretchHeight; }
  float BaseSize(const RectTransform& child, Axis axis) const;

  // The direction in which the children follow one another.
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

// None: there are as many columns as fit into the width. Otherwise ConstraintCount gives the number
// of columns or rows.
ENGINE_ENUM(GridConstraint, int, None, FixedColumns, FixedRows);

// Arranges children in cells of the same size, row by row from the upper left.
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
  // The size of this many cells with the space between them.
  float SizeOf(Axis axis, int count) const;

  Vector2 cellSize{100, 100};
  GridConstraint constraint = GridConstraint::None;
  int constraintCount = 2;
};

}  // namespace engine
