#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"

namespace engine {

// Shows a part of some larger content, and scrolls it by dragging or with the mouse wheel. After a
// fling the content glides on for a while, also in a paused game. The content can't be scrolled
// beyond its edges. If it is smaller than the view, it is aligned by its pivot. Content that begins
// at the top, such as a list, needs its anchors and its pivot at the top: the anchored position (0,
// 0) then shows its beginning.
class ScrollView : public Component,
                   public IDragBegin,
                   public IDrag,
                   public IDragEnd,
                   public IWheel {
 public:
  Ref<RectTransform> content;
  // The visible area, which usually has a Mask. If the JSON sets none, it is the rectangle of this
  // object.
  Ref<RectTransform> viewport;
  // An object that is shown while there is more content below the visible area, such as an arrow.
  Ref<SceneObject> more;
  bool horizontal = false;
  bool vertical = true;

  void StopMovement() { velocity = {}; }
  // Shows the content from its beginning. Call this when the view gets other content.
  void ShowStart();
  // Scrolls just as far as needed to make this part of the content visible.
  void Show(const RectTransform& part);

  void OnDragBegin(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnDragEnd(const PointerEvent& event) override;
  void OnWheel(const PointerEvent& event) override;

  static void Describe(Description<ScrollView>& d);

 protected:
  void OnDisable() override;
  void LateUpdate() override;

 private:
  const RectTransform& Viewport() const;
  // Moves the content by this vector (in the viewport's units), but never so far that the view
  // would show what lies beyond the content's edges.
  void Scroll(Vector2 way);
  bool GoesOnBelow() const;

  // The value of "finger" while no finger drags the content.
  static constexpr int noFinger = -1;
  int finger = noFinger;
  Vector2 lastPoint;
  Vector2 draggedInFrame;
  Vector2 velocity;  // in units per second
};

}  // namespace engine
