#pragma once

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/AuthoredEvent.h"

namespace engine {

// A value that the player sets by moving a handle from left to right. In double precision, so that
// sums of gold stay exact. With no handle, or not interactable, it serves as a progress bar.
class Slider : public Component, public IPointerDown, public IDrag {
 public:
  // The new value. Not raised when it stays the same.
  AuthoredEvent<double> Changed;

  double Value() const { return value; }
  // Always within the limits, and whole where only whole numbers are allowed.
  void SetValue(double newValue);
  // Without telling anybody.
  void SetValueSilently(double newValue);
  // For the buttons beside it.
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
  // Where the handle moves: its parent, or the slider itself when there is no handle.
  const RectTransform& Track() const;
  void Show();

  double min = 0;
  double max = 1;
  double value = 0;
  bool wholeNumbers = false;
  // Both lie in the track: the fill reaches from its left edge to the handle's middle.
  Ref<RectTransform> fill;
  Ref<RectTransform> handle;
  float grabbedAt = 0;  // from the handle's middle, in the track's units
};

}  // namespace engine
