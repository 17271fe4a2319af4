#include "engine/canvas/ScrollView.h"

#include "engine/canvas/Layout.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"

namespace engine {
namespace {

constexpr float unitsPerWheelLine = 30;
// The fraction of its speed that a fling keeps after one second, and the speed (in units per
// second) below which it ends.
constexpr float keptPerSecond = 0.05f;
constexpr float slowest = 5;
// The finger's speed is averaged over this time (in seconds). Otherwise a single event with an
// unusually long movement could start a fling.
constexpr float speedMemory = 0.05f;

// How far the content must move along one axis so that it fills the view. Content that is smaller
// than the view is aligned by its pivot.
float Correction(float contentMin, float contentMax, float viewMin, float viewMax, float pivot) {
  float spare = (viewMax - viewMin) - (contentMax - contentMin);
  if (spare >= 0) return viewMin + spare * pivot - contentMin;
  if (contentMin > viewMin) return viewMin - contentMin;
  if (contentMax < viewMax) return viewMax - contentMax;
  return 0;
}

}  // namespace

ENGINE_CLASS(ScrollView);

void ScrollView::Describe(Description<ScrollView>& d) {
  d.Field("content", &ScrollView::content)
      .Field("viewport", &ScrollView::viewport)
      .Field("more", &ScrollView::more)
      .Field("horizontal", &ScrollView::horizontal)
      .Field("vertical", &ScrollView::vertical)
      .Method("StopMovement", &ScrollView::StopMovement);
}

const RectTransform& ScrollView::Viewport() const {
  return viewport ? *viewport : Object().GetOrAdd<RectTransform>();
}

void ScrollView::Scroll(Vector2 way) {
  if (!content) return;
  if (!horizontal) way.x = 0;
  if (!vertical) way.y = 0;
  const RectTransform& window = Viewport();
  Rect view = window.LocalRect();
  Vector2 a = window.ScreenToLocal(content->ToScreen().Point(content->LocalRect().min)) + way;
  Vector2 b = window.ScreenToLocal(content->ToScreen().Point(content->LocalRect().max)) + way;
  Vector2 pivot = content->Pivot();
  if (horizontal) way.x += Correction(a.x, b.x, view.min.x, view.max.x, pivot.x);
  if (vertical) way.y += Correction(a.y, b.y, view.min.y, view.max.y, pivot.y);
  // Ignore distances that are too small to see: they are rounding errors.
  constexpr float visible = 0.001f;
  if (way.LengthSquared() > visible * visible) {
    content->SetAnchoredPosition(content->AnchoredPosition() + way);
  }
}

void ScrollView::ShowStart() {
  StopMovement();
  content->SetAnchoredPosition({0, 0});
}

void ScrollView::Show(const RectTransform& part) {
  if (!content) return;
  StopMovement();
  // Lay out the content first: a row that has only just been added has no position yet.
  for (Axis axis : {Axis::X, Axis::Y}) LayOut(content->Object(), axis);
  const RectTransform& window = Viewport();
  const Rect view = window.LocalRect();
  const Vector2 min = window.ScreenToLocal(part.ToScreen().Point(part.LocalRect().min));
  const Vector2 max = window.ScreenToLocal(part.ToScreen().Point(part.LocalRect().max));
  Scroll({std::max(view.min.x - min.x, 0.0f) + std::min(view.max.x - max.x, 0.0f),
          std::max(view.min.y - min.y, 0.0f) + std::min(view.max.y - max.y, 0.0f)});
}

void ScrollView::OnDragBegin(const PointerEvent& event) {
  if (finger != noFinger) return;
  finger = event.pointer;
  lastPoint = Viewport().ScreenToLocal(event.pressPosition);
  StopMovement();
}

void ScrollView::OnDrag(const PointerEvent& event) {
  if (finger == noFinger) {
    // The finger that scrolled before has been lifted, or this component was disabled for a while.
    // Go on with this finger.
    finger = event.pointer;
    lastPoint = Viewport().ScreenToLocal(event.position - event.movement);
    StopMovement();
  }
  if (finger != event.pointer) return;
  Vector2 point = Viewport().ScreenToLocal(event.position);
  draggedInFrame += point - lastPoint;
  Scroll(point - lastPoint);
  lastPoint = point;
}

void ScrollView::OnDragEnd(const PointerEvent& event) {
  if (finger == event.pointer) finger = noFinger;
}

void ScrollView::OnWheel(const PointerEvent& event) {
  StopMovement();
  float way = -event.wheel * unitsPerWheelLine;
  Scroll(vertical ? Vector2{0, way} : Vector2{-way, 0});
}

void ScrollView::OnDisable() {
  finger = noFinger;
  StopMovement();
}

void ScrollView::LateUpdate() {
  float seconds = Time().RealDelta();
  if (seconds <= 0) return;
  if (finger != noFinger) {
    float share = std::min(1.0f, seconds / speedMemory);
    velocity = Lerp(velocity, draggedInFrame / seconds, share);
  } else {
    velocity = velocity * std::pow(keptPerSecond, seconds);
    if (velocity.Length() < slowest) velocity = {};
  }
  draggedInFrame = {};
  // Call Scroll even if nothing moves: the content may have become smaller, and must then be moved
  // back into the view.
  Scroll(finger == noFinger ? velocity * seconds : Vector2{});
  if (more) more->SetActive(GoesOnBelow());
}

bool ScrollView::GoesOnBelow() const {
  if (!content) return false;
  constexpr float visible = 2;
  const RectTransform& window = Viewport();
  const Vector2 end = window.ScreenToLocal(content->ToScreen().Point(content->LocalRect().min));
  return end.y < window.LocalRect().min.y - visible;
}

}  // namespace engine
