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

// The nine points of a rectangle at which something can be aligned.
ENGINE_ENUM(Alignment, int, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter,
            MiddleRight, LowerLeft, LowerCenter, LowerRight);

struct Margins {
  float left = 0;
  float right = 0;
  float top = 0;
  float bottom = 0;

  float Along(Axis axis) const { return axis == Axis::X ? left + right : top + bottom; }
  // The margin on the side where a layout begins: left or top.
  float Before(Axis axis) const { return axis == Axis::X ? left : top; }
  bool operator==(const Margins&) const = default;

  static void Describe(Description<Margins>& d);
};

// The rectangle of an interface element. Its two anchors are points of the parent's rectangle, from
// (0, 0) at the lower left to (1, 1) at the upper right. If the anchors are different points, the
// element stretches with its parent. The position of the object is that of the pivot.
//
// Sizes and positions are computed when they are read, so they are always up to date. Elements in a
// layout group are the exception: the group arranges them only in the layout at the end of the
// frame.
class RectTransform : public Component, private IPlacedByParent {
 public:
  Vector2 AnchorMin() const { return anchorMin; }
  Vector2 AnchorMax() const { return anchorMax; }
  void SetAnchorMin(Vector2 anchor) { SetAnchors(anchor, anchorMax); }
  void SetAnchorMax(Vector2 anchor) { SetAnchors(anchorMin, anchor); }
  void SetAnchors(Vector2 min, Vector2 max);
  // The element is rotated and scaled around this point, from (0, 0) at its lower left to (1, 1).
  Vector2 Pivot() const { return pivot; }
  void SetPivot(Vector2 newPivot);
  // The distance from the anchors to the pivot. If the anchors are two different points, it is
  // measured from the point between them that corresponds to the pivot. For example, a pivot in the
  // middle of the element is measured from the middle between the anchors.
  Vector2 AnchoredPosition() const { return anchoredPosition; }
  void SetAnchoredPosition(Vector2 position);
  // How much larger the element is than the rectangle between its anchors.
  Vector2 SizeDelta() const { return sizeDelta; }
  void SetSizeDelta(Vector2 delta);

  Vector2 Size() const;
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  // These work with any anchors. But if the element stretches with its parent, it keeps the size
  // only until the parent's size changes.
  void SetSize(Vector2 size);
  void SetWidth(float width) { SetSize({width, Height()}); }
  void SetHeight(float height) { SetSize({Width(), height}); }

  // The rectangle in the element's own units. The pivot is at (0, 0).
  Rect LocalRect() const;
  // Converts from the element's own units to screen pixels, for all kinds of canvases.
  Transform2D ToScreen() const;
  Vector2 ScreenToLocal(Vector2 pixel) const { return ToScreen().ToLocal(pixel); }

  // Raised during a layout if the size has changed since the previous layout.
  Event<> SizeChanged;

  // Moves both anchors to this point of the parent, and the pivot to the same point of the element.
  // For example, an element that is pinned to the upper right keeps its distance from the parent's
  // upper right corner.
  void PinTo(Alignment point);
  // Makes the element fill its parent, except for these margins.
  void Stretch(const Margins& margins = {});

  // Only layouts may call these two functions. Unlike the other setters, they don't request another
  // layout. "start" is the distance from the parent's left or upper edge.
  void PlaceInLayout(Axis axis, float start, float size);
  void ResizeInLayout(Axis axis, float size);
  // Raises SizeChanged if the size has changed since the last call.
  void TellSize();

  // The nearest enabled canvas on this object or one of its parents. Null if there is none.
  engine::Canvas* Canvas() const;
  // Call MarkPainting if the element looks different now. Call MarkLayout if the size of this or of
  // other elements may change as well.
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

  // Getters for the properties "pinnedTo" and "margins". The JSON only sets these properties, but
  // it can't do so without a getter: reading begins with the getter's value, so margins that the
  // JSON leaves out are 0.
  Alignment NoPoint() const { return Alignment::MiddleCenter; }
  Margins NoMargins() const { return {}; }

  RectTransform* Parent() const;
  Vector2 ParentSize() const;
  // Where the pivot lies if the anchored position is (0, 0), in the parent's units.
  Vector2 AnchorPoint() const;
  // Call this after each change of the rectangle. Pass true for "resized" if the children may move,
  // even if the size is the same.
  void RectChanged(bool resized);

  Vector2 anchorMin{0.5f, 0.5f};
  Vector2 anchorMax{0.5f, 0.5f};
  Vector2 pivot{0.5f, 0.5f};
  Vector2 anchoredPosition;
  Vector2 sizeDelta{100, 100};
  // The size for which SizeChanged was last raised.
  Vector2 toldSize;
  mutable Ref<engine::Canvas> canvas;
};

}  // namespace engine
