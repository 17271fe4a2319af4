/*
 * Lays out a tree of interface elements and records how to paint it in a draw list that is kept
 * between frames. MarkLayout flags a canvas and those above it as changed; LayOut then settles the
 * sizes, and Paint records the list again. Nested canvases keep lists of their own but take the
 * view from the outermost one. Whatever changes the set of canvases must also clear the canvas
 * that each element remembers.
 */
#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Mask.h"
#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace engine {
namespace {

float GroupAlpha(const SceneObject& object) {
  auto* group = object.Get<CanvasGroup>();
  return group && group->Enabled() ? group->Alpha() : 1;
}

// Finds the inverse by asking where the origin and the two unit points lie in local coordinates.
// If "place" only moves by (5, 0), they lie at (-5, 0), (-4, 0) and (-5, 1), which gives unchanged
// axes and the origin (-5, 0).
Transform2D Inverse(const Transform2D& place) {
  const Vector2 origin = place.ToLocal({});
  return {place.ToLocal({1, 0}) - origin, place.ToLocal({0, 1}) - origin, origin};
}

template <class T>
bool HasOn(const SceneObject& object) {
  auto* found = object.Get<T>();
  return found && found->Enabled();
}

// Paints an object and its descendants, except those that belong to other canvases.
class CanvasPainter {
 public:
  CanvasPainter(DrawList& target, const Transform2D& canvasView) : list(target), view(canvasView) {}

  // Opacity multiplies on the way down: a group of 0.5 inside another of 0.5 paints at 0.25. At 0,
  // the whole branch is skipped, before a clip is pushed, so each PushClip still has its PopClip.
  void Paint(const SceneObject& object, float alpha) {
    alpha *= GroupAlpha(object);
    if (alpha <= 0) return;
    auto* rect = object.Get<RectTransform>();
    bool masked = rect && HasOn<Mask>(object);
    // The clip is the bounding rectangle on the screen, so a rotated mask lets through more than
    // its own area.
    if (masked) list.PushClip((view * object.WorldTransform()).Bounds(rect->LocalRect()));
    for (const auto& component : object.Components()) {
      auto* graphic = SceneObject::Cast<Graphic>(*component);
      if (!rect || !graphic || !graphic->Enabled() || graphic->Alpha() <= 0) continue;
      graphic->Paint({list, view * object.WorldTransform(), alpha});
    }
    for (const SceneObject* child : object.Children()) {
      // A child whose Canvas is disabled is painted here as an ordinary element.
      if (child->ActiveSelf() && !HasOn<Canvas>(*child)) Paint(*child, alpha);
    }
    if (masked) list.PopClip();
  }

 private:
  DrawList& list;
  Transform2D view;
};

void TellSizes(SceneObject& object) {
  if (auto* rect = object.Get<RectTransform>()) rect->TellSize();
  // Use an index instead of an iterator: a listener of SizeChanged may add or remove children.
  for (std::size_t i = 0; i < object.Children().size(); ++i) {
    if (object.Children()[i]->ActiveSelf()) TellSizes(*object.Children()[i]);
  }
}

}  // namespace

ENGINE_CLASS(Canvas);

void Canvas::Describe(Description<Canvas>& d) {
  d.Field("mode", &Canvas::mode).Field("sortingOrder", &Canvas::sortingOrder);
}

Canvases& Canvas::All() const { return World().Get<Canvases>(); }

void Canvas::SetMode(CanvasMode newMode) {
  mode = newMode;
  FitToScreen();
  MarkLayout();
}

void Canvas::Awake() {
  Object().GetOrAdd<RectTransform>();
  FitToScreen();
}

void Canvas::OnEnable() {
  All().canvases.push_back(this);
  ForgetCanvases();
  MarkLayout();
}

void Canvas::OnDisable() {
  std::erase(All().canvases, Ref<Canvas>(this));
  ForgetCanvases();
}

void Canvas::OnParentChanged() {
  FitToScreen();
  MarkLayout();
}

// Elements below may belong to a different canvas once this one appears or goes. The canvas above
// must be marked as well, because its list now has to leave out or include this branch.
void Canvas::ForgetCanvases() const {
  for (auto* rect : Object().GetAllInChildren<RectTransform>(true)) rect->canvas = nullptr;
  if (SceneObject* parent = Object().Parent()) {
    auto* above = parent->GetInParents<RectTransform>();
    if (above) above->MarkLayout();
  }
}

bool Canvas::IsNested() const {
  SceneObject* parent = Object().Parent();
  return parent && parent->GetInParents<Canvas>();
}

Canvas* Canvas::Above() const {
  SceneObject* parent = Object().Parent();
  auto* rect = parent ? parent->GetInParents<RectTransform>() : nullptr;
  return rect ? rect->Canvas() : nullptr;
}

Transform2D Canvas::WorldToScreen() const {
  Canvas* above = Above();
  if (above) return above->WorldToScreen();
  if (mode == CanvasMode::World) return All().WorldView();
  // The canvas may be the child of an object in the world. Undo the transform of that object, so
  // that the canvas still covers the screen.
  const SceneObject* parent = Object().Parent();
  return parent ? Inverse(parent->WorldTransform()) : Transform2D{};
}

float Canvas::PixelsPerUnit() const {
  if (Canvas* above = Above()) return above->PixelsPerUnit();
  // The length of the canvas's y axis on the screen: 2 if one unit covers two pixels.
  return (WorldToScreen() * Object().WorldTransform()).y.Length();
}

void Canvas::MarkLayout() {
  paintingChanged = layoutChanged = true;
  if (Canvas* above = Above()) above->MarkLayout();
}

void Canvas::FitToScreen() {
  // Nested canvases and those in the world keep the size and place they were given.
  if (mode != CanvasMode::Screen || IsNested()) return;
  auto* rect = Object().Get<RectTransform>();
  if (!rect) return;
  Vector2 screen = All().ScreenSize();
  auto* scaler = Object().Get<CanvasScaler>();
  float factor = scaler ? scaler->Factor(screen) : 1;
  // Scale and size cancel out, so the canvas covers the screen exactly. With a screen of 1920 x
  // 1080 and a factor of 1.5, it is 1280 x 720 units large and its center lies at (960, 540).
  Object().SetLocalScale({factor, factor});
  rect->SetAnchors({}, {});
  rect->SetPivot({0.5f, 0.5f});
  rect->SetSizeDelta(screen / factor);
  rect->SetAnchoredPosition(screen / 2);
}

void Canvas::LayOut() {
  // An element that is notified of its new size may change the sizes of others. Then another round
  // is needed. The limit prevents an endless loop if two elements undo each other's changes.
  constexpr int maxRounds = 4;
  for (int round = 0; layoutChanged && round < maxRounds; ++round) {
    // Cleared before the work, so that a MarkLayout during this round starts another. If the flag
    // is still set after the last round, the next call goes on from there.
    layoutChanged = false;
    engine::LayOut(Object(), Axis::X);
    engine::LayOut(Object(), Axis::Y);
    TellSizes(Object());
  }
}

bool Canvas::Paint() {
  float alpha = 1;
  // The painter starts at this object and doesn't see the groups above it, so their opacity is
  // collected here.
  for (SceneObject* o = Object().Parent(); o; o = o->Parent()) alpha *= GroupAlpha(*o);
  Transform2D view = WorldToScreen();
  // A moving camera or a fading group further up may change the result without marking this
  // canvas, so the view and opacity are compared, too. False means that the recorded list is still
  // valid.
  if (!paintingChanged && alpha == paintedAlpha && view == paintedView) return false;
  paintingChanged = false;
  paintedAlpha = alpha;
  paintedView = view;
  painted.Clear();
  CanvasPainter(painted, view).Paint(Object(), alpha);
  return true;
}

}  // namespace engine
