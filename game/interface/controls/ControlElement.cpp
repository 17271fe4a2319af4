/*
 * Places the on-screen controls as the player has arranged them, and lets the player arrange them.
 * ControlElement follows the stored settings, while ControlElementSettings edits a copy on the
 * screen: Initialize and Resset load it, dragging and the slider change it, and GetData reads the
 * result back. Nothing here stores that result; `touched` tells whether there was a change.
 */
#include "game/interface/controls/ControlElement.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/interface/buttons/PointerRelays.h"

namespace game {
namespace {

// Bounds of the slider, as factors of the normal size: from a quarter to double.
constexpr double smallest = 0.25;
constexpr double largest = 2;

void Place(engine::RectTransform& rect, const ControlElementData& data) {
  rect.SetAnchoredPosition(data.position);
  rect.Object().SetLocalScale({data.scale, data.scale});
}

}  // namespace

ENGINE_CLASS(ControlElement);
ENGINE_CLASS(ControlElementSettings);

void ControlElement::Describe(engine::Description<ControlElement>& d) {
  d.Field("id", &ControlElement::id)
      .Needed("rectTransform", &ControlElement::rectTransform)
      .Needed("canvasGroup", &ControlElement::canvasGroup);
}

void ControlElement::Wake() {
  ControlsSettings& settings = GameSettings::Controls();
  // The handlers are added only after this, so the values that are already set must be applied by
  // hand.
  UpdateOpacity(settings.ControlsOpacity);
  UpdateSettings();
  settings.ControlsOpacity.Changed.Add(this, &ControlElement::UpdateOpacity);
  settings.ControlsChanged.Add(this, &ControlElement::UpdateSettings);
}

void ControlElement::UpdateSettings() {
  Place(*rectTransform, GameSettings::Controls().GetControlElementData(id));
}

void ControlElement::UpdateOpacity(float opacity) { canvasGroup->SetAlpha(opacity); }

void ControlElementSettings::Describe(engine::Description<ControlElementSettings>& d) {
  d.Field("id", &ControlElementSettings::id)
      .Needed("rectTransform", &ControlElementSettings::rectTransform)
      .Needed("dragger", &ControlElementSettings::dragger)
      .Field("scaleSlider", &ControlElementSettings::scaleSlider);
}

void ControlElementSettings::Initialize() {
  scaleSlider->Changed.Add(this, &ControlElementSettings::ChangeScale);
  scaleSlider->SetRange(smallest, largest);
  // Comes last, because it clears `touched` whatever the steps before have set off.
  Resset();
}

void ControlElementSettings::Resset() {
  ControlElementData data = GameSettings::Controls().GetControlElementData(id);
  Place(*rectTransform, data);
  ShowScale(data.scale);
  scaleSlider->SetValueSilently(data.scale);
  scaleSlider->Object().SetActive(false);
  touched = false;
}

ControlElementData ControlElementSettings::GetData() const {
  return {rectTransform->Object().LocalScale().x, rectTransform->AnchoredPosition()};
}

void ControlElementSettings::ChangeScale(double scale) {
  ShowScale(static_cast<float>(scale));
  touched = true;
}

// At a scale of 2 the slider gets 0.5, and 2 * 0.5 is 1 again. At 0 there is no inverse, so the
// slider keeps the scale it had.
void ControlElementSettings::ShowScale(float scale) {
  rectTransform->Object().SetLocalScale({scale, scale});
  // The slider itself keeps its size on the screen.
  if (scale > 0) scaleSlider->Object().SetLocalScale({1 / scale, 1 / scale});
}

void ControlElementSettings::OnDragBegin(const engine::PointerEvent&) {
  scaleSlider->Object().SetActive(false);
  touched = true;
}

void ControlElementSettings::OnPointerClick(const engine::PointerEvent&) {
  // A drag can end in a click as well, and that one must not bring the slider back.
  if (dragger->isDragged) return;
  scaleSlider->Object().SetActive(!scaleSlider->Object().ActiveSelf());
  // Else its neighbours could hide the slider.
  Object().SetAsLastSibling();
}

}  // namespace game
