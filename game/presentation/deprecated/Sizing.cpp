#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"

namespace game {
namespace {

// Whenever its object is enabled, makes the cells of the grid on this object so large that they
// fill the grid's whole area.
class GridLayoutMaximiser : public engine::Component {
 public:
  static void Describe(engine::Description<GridLayoutMaximiser>& d);

 protected:
  void OnEnable() override;

 private:
  // The numbers of columns and rows. If the grid itself has a fixed number of columns or rows, the
  // grid's number is used instead. If only one of the two numbers is known, the cells are squares.
  // If neither is known (0), the cells keep their size.
  int numColumnsOverride = 0;
  int numRowsOverride = 0;
};

// Keeps the size of its element at a percentage of its parent's size.
class UIElementResizer : public engine::Component {
 public:
  static void Describe(engine::Description<UIElementResizer>& d);

 protected:
  void Awake() override;
  void OnParentChanged() override { Resize(); }

 private:
  void Resize();

  float sizePerX = 100;  // percent
  float sizePerY = 100;
};

void GridLayoutMaximiser::Describe(engine::Description<GridLayoutMaximiser>& d) {
  d.Field("numColumnsOverride", &GridLayoutMaximiser::numColumnsOverride)
      .Field("numRowsOverride", &GridLayoutMaximiser::numRowsOverride);
}

void GridLayoutMaximiser::OnEnable() {
  auto& grid = RequireComponent<engine::GridLayoutGroup>(*this);
  bool fixedColumns = grid.Constraint() == engine::GridConstraint::FixedColumns;
  bool fixedRows = grid.Constraint() == engine::GridConstraint::FixedRows;
  int columns = fixedColumns ? grid.ConstraintCount() : numColumnsOverride;
  int rows = fixedRows ? grid.ConstraintCount() : numRowsOverride;
  if (columns <= 0 && rows <= 0) return;

  engine::Vector2 size = Object().GetOrAdd<engine::RectTransform>().Size();
  auto cell = [&](engine::Axis axis, int count) {
    float room = Along(size, axis) - grid.Padding().Along(axis) -
                 Along(grid.Spacing(), axis) * static_cast<float>(count - 1);
    return room / static_cast<float>(count);
  };
  float width = columns > 0 ? cell(engine::Axis::X, columns) : cell(engine::Axis::Y, rows);
  float height = rows > 0 ? cell(engine::Axis::Y, rows) : width;
  grid.SetCellSize({width, height});
}

void UIElementResizer::Describe(engine::Description<UIElementResizer>& d) {
  d.Field("sizePerX", &UIElementResizer::sizePerX).Field("sizePerY", &UIElementResizer::sizePerY);
}

void UIElementResizer::Awake() {
  Object().GetOrAdd<engine::RectTransform>().SizeChanged.Add(this, &UIElementResizer::Resize);
  Resize();
}

void UIElementResizer::Resize() {
  engine::SceneObject* parent = Object().Parent();
  auto* above = parent ? parent->Get<engine::RectTransform>() : nullptr;
  auto* own = Object().Get<engine::RectTransform>();
  if (above && own) own->SetSize(above->Size() * engine::Vector2{sizePerX, sizePerY} * 0.01f);
}

ENGINE_CLASS(GridLayoutMaximiser);
ENGINE_CLASS(UIElementResizer);

}  // namespace
}  // namespace game
