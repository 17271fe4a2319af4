/*
 * Turns a pointer's place on a track into a number within a range, and shows that number through
 * the anchors of a bar and a handle. Presses and drags end in SetValue, as do changes of the
 * range. It stores what Allowed makes of the number, updates the display, and raises Changed only
 * if the stored value is a different one.
 */
#include "engine/canvas/Slider.h"

#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(Slider);

void Slider::Describe(Description<Slider>& d) {
  d.Field("min", &Slider::min)
      .Field("max", &Slider::max)
      .Field("value", &Slider::value)
      .Field("wholeNumbers", &Slider::wholeNumbers)
      .Field("interactable", &Slider::interactable)
      .Field("fill", &Slider::fill)
      .Field("handle", &Slider::handle)
      .Field("changed", &Slider::Changed)
      .Method("SetValue", &Slider::SetValue)
      .Method("Step", &Slider::Step);
}

double Slider::Allowed(double wanted) const {
  // Round before limiting, so that rounding can't push the value past max.
  if (wholeNumbers) wanted = std::round(wanted);
  // This comparison also turns NaN into the minimum. If min is greater than max, every value
  // becomes min.
  return wanted > min ? std::max(min, std::min(wanted, max)) : min;
}

void Slider::SetValue(double newValue) {
  double before = value;
  SetValueSilently(newValue);
  if (value != before) Changed(value);
}

void Slider::SetValueSilently(double newValue) {
  value = Allowed(newValue);
  Show();
}

void Slider::SetRange(double newMin, double newMax) {
  min = newMin;
  max = newMax;
  // Fits the old value into the new range. For example, 8 becomes 5 in a range from 0 to 5, and
  // Changed is raised.
  SetValue(value);
}

void Slider::SetWholeNumbers(bool whole) {
  wholeNumbers = whole;
  SetValue(value);
}

const RectTransform& Slider::Track() const {
  // The handle's anchors are fractions of its parent, so pointers must be measured in that same
  // rectangle.
  auto* track = handle ? handle->Object().Parent()->Get<RectTransform>() : nullptr;
  return track ? *track : Object().GetOrAdd<RectTransform>();
}

void Slider::Show() {
  // For example, 15 in a range from 10 to 30 gives 0.25. An empty range gives 0 instead of a
  // division by zero.
  auto part = static_cast<float>(max > min ? (value - min) / (max - min) : 0);
  if (fill) fill->SetAnchors({0, fill->AnchorMin().y}, {part, fill->AnchorMax().y});
  if (handle) handle->SetAnchors({part, handle->AnchorMin().y}, {part, handle->AnchorMax().y});
}

void Slider::OnPointerDown(const PointerEvent& event) {
  grabbedAt = 0;
  if (handle && handle->LocalRect().Contains(handle->ScreenToLocal(event.position))) {
    // Remember how far from its pivot the handle was pressed. OnDrag subtracts this, so the handle
    // doesn't jump to the pointer.
    grabbedAt = Track().ScreenToLocal(event.position).x -
                Track().ScreenToLocal(handle->ToScreen().origin).x;
  }
  OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event) {
  Rect track = Track().LocalRect();
  if (!interactable || track.Width() <= 0) return;
  double at = Track().ScreenToLocal(event.position).x - grabbedAt;
  SetValue(std::lerp(min, max, std::clamp((at - track.min.x) / track.Width(), 0.0, 1.0)));
}

}  // namespace engine
