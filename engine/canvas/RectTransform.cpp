/*
 * Stores a rectangle as anchors, pivot, anchored position and size delta, and works out its size
 * and place from these and the parent's rectangle on every read. The setters return early if
 * nothing changes. Otherwise they call RectChanged, which passes the change on to the object, to
 * the children if they may move, and to the canvas for painting. Setters that can affect other
 * elements also call MarkLayout. PlaceInLayout and ResizeInLayout leave that out, since they run
 * during a layout.
 */
#include "engine/canvas/RectTransform.h"

#include "engine/canvas/Canvas.h"
#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(RectTransform);

void Margins::Describe(Description<Margins>& d) {
  d.Field("left", &Margins::left)
      .Field("right", &Margins::right)
      .Field("top", &Margins::top)
      .Field("bottom", &Margins::bottom);
}

void RectTransform::Describe(Description<RectTransform>& d) {
  d.Property("pinnedTo", &RectTransform::NoPoint, &RectTransform::PinTo)
      .Property("anchorMin", &RectTransform::AnchorMin, &RectTransform::SetAnchorMin)
      .Property("anchorMax", &RectTransform::AnchorMax, &RectTransform::SetAnchorMax)
      .Property("pivot", &RectTransform::Pivot, &RectTransform::SetPivot)
      .Property("anchoredPosition", &RectTransform::AnchoredPosition,
                &RectTransform::SetAnchoredPosition)
      .Property("sizeDelta", &RectTransform::SizeDelta, &RectTransform::SetSizeDelta)
      .Property("margins", &RectTransform::NoMargins, &RectTransform::Stretch);
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
  if (anchorMin == min && anchorMax == max) return;
  anchorMin = min;
  anchorMax = max;
  RectChanged(true);
  MarkLayout();
}

void RectTransform::SetPivot(Vector2 newPivot) {
  if (pivot == newPivot) return;
  pivot = newPivot;
  // Pass true because the children move, too: they are placed relative to the rectangle, which has
  // moved around the pivot.
  RectChanged(true);
  MarkLayout();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
  if (anchoredPosition == position) return;
  anchoredPosition = position;
  // Pass false because the children keep their places relative to this rectangle.
  RectChanged(false);
}

void RectTransform::SetSizeDelta(Vector2 delta) {
  if (sizeDelta == delta) return;
  sizeDelta = delta;
  RectChanged(true);
  MarkLayout();
}

void RectTransform::SetSize(Vector2 size) {
  // This is Size() solved for sizeDelta. With anchors at one point, the size delta is the size
  // itself.
  SetSizeDelta(size - (anchorMax - anchorMin) * ParentSize());
}

void RectTransform::PinTo(Alignment point) {
  int index = static_cast<int>(point);
  // Relies on the order of Alignment, three points to a row from the top. For example, LowerLeft
  // has index 6, which gives x = 0 and y = 1 - 0.5 * 2 = 0.
  Vector2 at{0.5f * static_cast<float>(index % 3), 1 - 0.5f * static_cast<float>(index / 3)};
  SetAnchors(at, at);
  SetPivot(at);
}

void RectTransform::Stretch(const Margins& margins) {
  SetAnchors({0, 0}, {1, 1});
  SetSizeDelta({-margins.Along(Axis::X), -margins.Along(Axis::Y)});
  // Needs the new sizeDelta, so it comes last. For example, margins of 10 on the left and 30 on
  // the right give a size delta of -40. With the pivot at 0.5, the position is 10 - 20 = -10.
  SetAnchoredPosition(Vector2{margins.left, margins.bottom} + sizeDelta * pivot);
}

void RectTransform::RectChanged(bool resized) {
  Object().TransformChanged();
  // Children may move when the size changes, even if this object stays where it is.
  if (resized) {
    for (SceneObject* child : Object().Children()) child->TransformChanged();
  }
  MarkPainting();
}

void RectTransform::PlaceInLayout(Axis axis, float start, float size) {
  // Layouts measure from the parent's left and upper edge.
  float anchor = axis == Axis::X ? 0.0f : 1.0f;
  // Positions grow upwards but layouts count downwards, hence the minus signs. With start 10, size
  // 40 and pivot 0.5, the pivot lies at -10 - 20 = -30, below the parent's upper edge.
  float position = axis == Axis::X ? start + size * pivot.x : -start - size * (1 - pivot.y);
  if (Along(anchorMin, axis) != anchor || Along(anchorMax, axis) != anchor) {
    Along(anchorMin, axis) = Along(anchorMax, axis) = anchor;
    RectChanged(true);
  }
  if (Along(anchoredPosition, axis) != position) {
    Along(anchoredPosition, axis) = position;
    RectChanged(false);
  }
  ResizeInLayout(axis, size);
}

void RectTransform::ResizeInLayout(Axis axis, float size) {
  float delta =
      size - (Along(anchorMax, axis) - Along(anchorMin, axis)) * Along(ParentSize(), axis);
  if (Along(sizeDelta, axis) == delta) return;
  Along(sizeDelta, axis) = delta;
  RectChanged(true);
}

RectTransform* RectTransform::Parent() const {
  SceneObject* parent = Object().Parent();
  return parent ? parent->Get<RectTransform>() : nullptr;
}

Vector2 RectTransform::ParentSize() const {
  // The parent's size has no effect if the anchors coincide. Stopping here also saves the
  // recursion through Size() up the hierarchy.
  if (anchorMin == anchorMax) return {};
  RectTransform* parent = Parent();
  return parent ? parent->Size() : Vector2{};
}

Vector2 RectTransform::Size() const { return sizeDelta + (anchorMax - anchorMin) * ParentSize(); }

Vector2 RectTransform::AnchorPoint() const {
  RectTransform* parent = Parent();
  if (!parent) return {};
  Vector2 anchor = anchorMin + (anchorMax - anchorMin) * pivot;
  // Measured from the parent's pivot, which is the origin of its units. In a parent 200 wide with
  // its pivot at 0.5, an anchor at 1 lies at 0.5 * 200 = 100.
  return (anchor - parent->pivot) * parent->Size();
}

Rect RectTransform::LocalRect() const {
  Vector2 size = Size();
  Vector2 min = -pivot * size;
  return {min, min + size};
}

Transform2D RectTransform::ToScreen() const {
  engine::Canvas* own = Canvas();
  return own ? own->WorldToScreen() * Object().WorldTransform() : Object().WorldTransform();
}

Canvas* RectTransform::Canvas() const {
  if (!canvas) {
    for (const SceneObject* o = &Object(); o && !canvas; o = o->Parent()) {
      auto* found = o->Get<engine::Canvas>();
      if (found && found->IsRunning()) canvas = found;
    }
  }
  return canvas.Get();
}

void RectTransform::MarkPainting() const {
  if (engine::Canvas* own = Canvas()) own->MarkPainting();
}

void RectTransform::MarkLayout() const {
  if (engine::Canvas* own = Canvas()) own->MarkLayout();
}

void RectTransform::OnParentChanged() {
  // The first call still reaches the cached canvas, if there is one. Clearing the cache makes the
  // second call search from the new parent, so both canvases get a layout.
  MarkLayout();
  canvas = nullptr;
  MarkLayout();
}

void RectTransform::OnDestroy() {
  // Read the position while this component still places the object, then hand it over as a plain
  // position, so that the object stays where it is.
  Vector2 position = LocalPosition();
  Object().SetPlacer(nullptr);
  Object().SetLocalPosition(position);
}

void RectTransform::TellSize() {
  Vector2 size = Size();
  if (size == toldSize) return;
  // Store the size before raising the event, so that a handler that calls TellSize again doesn't
  // raise it twice for one size.
  toldSize = size;
  SizeChanged();
}

}  // namespace engine
