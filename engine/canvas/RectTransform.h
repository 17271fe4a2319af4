#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/SceneObject.h"

namespace engine {

class Canvas;

enum class Axis { X, Y };

constexpr float& Along(Vector2& v, Axis axis) { return axis == Axis::X ? v.x : v.y; }
constexpr float Along(const Vector2& v, Axis axis) { return axis == Axis::X ? v.x : v.y; }

// The nine points of a rectangle that things stand at.
ENGINE_ENUM(Alignment, int, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter,
            MiddleRight, LowerLeft, LowerCenter, LowerRight);

struct Margins {
  float left = 0;
  float right = 0;
  float top = 0;
  float bottom = 0;

  float Along(Axis axis) const { return axis == Axis::X ? left + right : top + bottom; }
  // At the side where the layout begins: left or top.
  float Before(Axis axis) const { return axis == Axis::X ? left : top; }
  bool operator==(const Margins&) const = default;

  static void Describe(Description<Margins>& d);
};

// The rectangle of an interface element. Its two anchors are points of the parent's rectangle,
// from (0, 0) at the lower left to (1, 1); where they lie apart, the element stretches with its
// parent. The object's own place is the pivot.
//
// Sizes and places are computed when they are read, so they are always right. Only what a layout
// group arranges waits for the layout at the end of the frame.
class RectTransform : public Component, private IPlacedByParent {
 public:
  Vector2 AnchorMin() const { return anchorMin; }
  Vector2 AnchorMax() const { return anchorMax; }
  void SetAnchorMin(Vector2 anchor) { SetAnchors(anchor, anchorMax); }
  void SetAnchorMax(Vector2 anchor) { SetAnchors(anchorMin, anchor); }
  void SetAnchors(Vector2 min, Vector2 max);
  // The point that the element turns and grows around, from (0, 0) to (1, 1).
  Vector2 Pivot() const { return pivot; }
  void SetPivot(Vector2 newPivot);
  // From the anchors, or from the point between them that matches the pivot, to the pivot.
  Vector2 AnchoredPosition() const { return anchoredPosition; }
  void SetAnchoredPosition(Vector2 position);
  // How much larger the element is than the rectangle between its anchors.
  Vector2 SizeDelta() const { return sizeDelta; }
  void SetSizeDelta(Vector2 delta);

  Vector2 Size() const;
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // These hold whatever the anchors are, for the parent's present size.
  void SetSize(Vector2 size);
  void SetWidth(float width) { SetSize({width, Height()}); }
  void SetHeight(float height) { SetSize({Width(), height}); }

  // In its own units, around the pivot.
  Rect LocalRect() const;
  // In screen pixels, whatever canvas it lies on.
  Transform2D ToScreen() const;
  Vector2 ScreenToLocal(Vector2 pixel) const { return ToScreen().ToLocal(pixel); }

  // Told with the layout of a frame in which the size has really changed.
  Event<> SizeChanged;

  // Puts both anchors and the pivot at one point: the element keeps its distance from there.
  void PinTo(Alignment point);
  // Fills the parent but for these margins.
  void Stretch(const Margins& margins = {});

  // For layouts, which need no notice of what they do themselves. "start" is the distance from the
  // parent's left or upper edge.
  void PlaceInLayout(Axis axis, float start, float size);
  void ResizeInLayout(Axis axis, float size);
  // Raises SizeChanged when there is reason to.
  void TellSize();

  // The nearest canvas above that is on; null when there is none.
  engine::Canvas* Canvas() const;
  // What is painted has changed, or also what decides about sizes in a layout.
  void MarkPainting() const;
  void MarkLayout() const;

  static void Describe(Description<RectTransform>& d);

 protected:
  void OnAttach() override { Object().SetPlacer(this); }
  void Awake() override { toldSize = Size(); }
  void OnEnable() override { MarkLayout(); }
  void OnDisable() override { MarkLayout(); }
  void OnParentChanged() override;
  void OnDestroy() override;

 private:
  friend class engine::Canvas;

  Vector2 LocalPosition() const override { return AnchorPoint() + anchoredPosition; }
  void SetLocalPosition(Vector2 position) override {
    SetAnchoredPosition(position - AnchorPoint());
  }
  void Moved() override { MarkPainting(); }
  void Reordered() override { MarkLayout(); }

  // What content starts from when it names a point or some of the margins.
  Alignment NoPoint() const { return Alignment::MiddleCenter; }
  Margins NoMargins() const { return {}; }

  RectTransform* Parent() const;
  Vector2 ParentSize() const;
  // Where an anchored position of (0, 0) lies, in the parent's units.
  Vector2 AnchorPoint() const;
  // "Resized" also when only children have reason to move.
  void RectChanged(bool resized);

  Vector2 anchorMin{0.5f, 0.5f};
  Vector2 anchorMax{0.5f, 0.5f};
  Vector2 pivot{0.5f, 0.5f};
  Vector2 anchoredPosition;
  Vector2 sizeDelta{100, 100};
  Vector2 toldSize;
  mutable Ref<engine::Canvas> canvas;
};

}  // namespace engine
