/*
 * Works out sizes of interface elements from the space they have. GridLayoutMaximiser does so each
 * time it is enabled. UIElementResizer and UIAdjuster do so once in Wake and again whenever the
 * RectTransform on their object reports a new size.
 */
#include "game/presentation/interface/layout/Sizing.h"

#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/Beside.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(GridLayoutMaximiser);
ENGINE_CLASS(UIElementResizer);
ENGINE_CLASS(UIAdjuster);

void GridLayoutMaximiser::Describe(engine::Description<GridLayoutMaximiser>& d) {
  d.Field("numColumnsOverride", &GridLayoutMaximiser::numColumnsOverride)
      .Field("numRowsOverride", &GridLayoutMaximiser::numRowsOverride);
}

void GridLayoutMaximiser::OnEnable() {
  auto& grid = Beside<engine::GridLayoutGroup>(*this);
  bool fixedColumns = grid.Constraint() == engine::GridConstraint::FixedColumns;
  bool fixedRows = grid.Constraint() == engine::GridConstraint::FixedRows;
  // A count that the grid itself fixes wins over the override.
  int columns = fixedColumns ? grid.ConstraintCount() : numColumnsOverride;
  int rows = fixedRows ? grid.ConstraintCount() : numRowsOverride;
  // Without a count on either axis there is nothing to divide by, so the grid keeps its cell size.
  if (columns <= 0 && rows <= 0) return;

  engine::Vector2 size = Object().GetOrAdd<engine::RectTransform>().Size();
  auto cell = [&](engine::Axis axis, int count) {
    // Padding and the gaps between cells come off before the rest is shared. A width of 320 with
    // 20 of padding, gaps of 10 and 4 columns leaves 270, so 67.5 for each cell.
    float room = Along(size, axis) - grid.Padding().Along(axis) -
                 Along(grid.Spacing(), axis) * static_cast<float>(count - 1);
    return room / static_cast<float>(count);
  };
  // An axis without a count takes its size from the other one, which makes the cells square.
  float width = columns > 0 ? cell(engine::Axis::X, columns) : cell(engine::Axis::Y, rows);
  float height = rows > 0 ? cell(engine::Axis::Y, rows) : width;
  grid.SetCellSize({width, height});
}

void UIElementResizer::Describe(engine::Description<UIElementResizer>& d) {
  d.Field("sizePerX", &UIElementResizer::sizePerX).Field("sizePerY", &UIElementResizer::sizePerY);
}

void UIElementResizer::Wake() {
  Object().GetOrAdd<engine::RectTransform>().SizeChanged.Add(this, &UIElementResizer::Resize);
  // The listener only hears of later changes, so the first size is set here.
  Resize();
}

void UIElementResizer::Resize() {
  engine::SceneObject* parent = Object().Parent();
  auto* above = parent ? parent->Get<engine::RectTransform>() : nullptr;
  auto* own = Object().Get<engine::RectTransform>();
  // The factor turns per cent into shares: 50 and 100 in a parent of 800 by 600 give 400 by 600.
  if (above && own) own->SetSize(above->Size() * engine::Vector2{sizePerX, sizePerY} * 0.01f);
}

void UIAdjuster::Wake() {
  Object().GetOrAdd<engine::RectTransform>().SizeChanged.Add(this, &UIAdjuster::Adjust);
  Adjust();
}

void UIAdjuster::Adjust() {
  engine::Vector2 screen = World().Get<engine::Canvases>().ScreenSize();
  // 1920 by 1080 is wide, since 1080 * 1.7 = 1836. 1024 by 768 isn't, since the limit there is
  // 1305.6.
  bool wide = screen.x > screen.y * wideScreen;
  auto& scaler = Beside<engine::CanvasScaler>(*this);
  float match = wide ? 1 : 0;
  // Set only if it differs, so that Adjust doesn't keep calling itself should the new match change
  // the size it listens to.
  if (scaler.MatchWidthOrHeight() != match) scaler.SetMatchWidthOrHeight(match);
}

}  // namespace game
