#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"

namespace engine {

// A window on something larger, moved by dragging and by the wheel. A fling goes on for a while,
// also in a paused game. The content never leaves the window's edges; where it is smaller, it lies
// where its pivot says. With a top anchor and a pivot at the top, (0, 0) shows its beginning.
class ScrollView : public Component,
                   public IDragBegin,
                   public IDrag,
                   public IDragEnd,
                   public IWheel {
 public:
  Ref<RectTransform> content;
  // None: the object itself. Usually carries a mask.
  Ref<RectTransform> viewport;
  // Shown while the content goes on below the window.
  Ref<SceneObject> more;
  bool horizontal = false;
  bool vertical = true;

  void StopMovement() { velocity = {}; }
  // Moves the content no further than needed to see this part of it.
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
  // In the viewport's units, as far as the content may go that way.
  void Scroll(Vector2 way);
  bool GoesOnBelow() const;

  static constexpr int nobody = -1;
  int finger = nobody;
  Vector2 lastPoint;
  Vector2 draggedInFrame;
  Vector2 velocity;  // in units a second
};

}  // namespace engine
