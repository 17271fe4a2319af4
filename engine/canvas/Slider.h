#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/AuthoredEvent.h"

namespace engine {

// Lets the player set a value by moving a handle from left to right. The value has double
// precision, so that large amounts of gold stay exact. A slider that isn't interactable serves as a
// progress bar, and then needs no handle.
class Slider : public Component, public IPointerDown, public IDrag {
 public:
  // Raised with the new value, but only if the value has changed.
  AuthoredEvent<double> Changed;

  double Value() const { return value; }
  // Clamps the value to Min() and Max(), and rounds it if only whole numbers are allowed.
  void SetValue(double newValue);
  // Like SetValue, but doesn't raise Changed.
  void SetValueSilently(double newValue);
  // For buttons beside the slider that raise or lower its value.
  void Step(double by) { SetValue(value + by); }
  double Min() const { return min; }
  double Max() const { return max; }
  void SetMax(double newMax) { SetRange(min, newMax); }
  void SetRange(double newMin, double newMax);
  void SetWholeNumbers(bool whole);

  bool interactable = true;

  void OnPointerDown(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;

  static void Describe(Description<Slider>& d);

 protected:
  void Awake() override { SetValueSilently(value); }

 private:
  double Allowed(double wanted) const;
  // The rectangle in which the handle moves. It belongs to the handle's parent or, if there is no
  // handle, to the slider itself.
  const RectTransform& Track() const;
  void Show();

  double min = 0;
  double max = 1;
  double value = 0;
  bool wholeNumbers = false;
  // "fill" and "handle" are children of the track. The fill reaches from the track's left edge to
  // the middle of the handle.
  Ref<RectTransform> fill;
  Ref<RectTransform> handle;
  // Horizontal distance from the middle of the handle to the finger that holds it, in the track's
  // units. Dragging keeps this distance, so the handle doesn't jump when the finger touches its
  // left or right part.
  float grabbedAt = 0;
};

}  // namespace engine
