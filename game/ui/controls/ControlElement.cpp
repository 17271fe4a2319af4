#include "game/ui/controls/ControlElement.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/foundation/Rectangles.h"
#include "game/presentation/widgets/buttons/Dragger.h"

namespace game {
namespace {

constexpr double smallest = 0.25;
constexpr double largest = 2;
// The height of the strip at the top of the screen that controls must leave free, in units of the
// user interface. The hero's bars and the buttons for the bag and the pause are there, and would
// cover the controls.
constexpr float topRow = 50;

float PixelsPerUnit(const engine::RectTransform& rect) {
  auto* around = rect.Object().Parent()->Get<engine::RectTransform>();
  if (!around) return 1;
  const engine::Transform2D placement = around->ToScreen();
  return (placement.Point({0, 1}) - placement.Point({0, 0})).y;
}

// Moves a control back into the window, which may be smaller than the one in which the player
// arranged the controls.
void MoveIntoWindow(engine::RectTransform& rect) {
  const engine::Vector2 window = rect.World().Get<engine::Canvases>().ScreenSize() -
                                 engine::Vector2{0, topRow * PixelsPerUnit(rect)};
  const engine::Rect own = GetWorldRect(rect);
  const engine::Vector2 least = own.min * -1.0f, most = window - own.max;
  const engine::Vector2 move{std::max(std::min(0.0f, most.x), least.x),
                             std::max(std::min(0.0f, most.y), least.y)};
  rect.Object().SetPosition(rect.Object().Position() + move);
}

void Place(engine::RectTransform& rect, const ControlElementData& data) {
  rect.SetAnchoredPosition(data.position);
  rect.Object().SetLocalScale({data.scale, data.scale});
  MoveIntoWindow(rect);
}

// Returns whether one area covers so much of the other that a finger or a hotkey would press the
// wrong control.
bool Covers(const engine::Rect& one, const engine::Rect& other) {
  constexpr float much = 0.25f;
  if (!one.Overlaps(other)) return false;
  auto area = [](const engine::Rect& rect) { return rect.Width() * rect.Height(); };
  const engine::Rect both{{std::max(one.min.x, other.min.x), std::max(one.min.y, other.min.y)},
                          {std::min(one.max.x, other.max.x), std::min(one.max.y, other.max.y)}};
  return area(both) >= much * std::min(area(one), area(other));
}

// Returns whether only one of the two controls is ever on the screen: the player moves either with
// a joystick, or with a slider and a jump button.
bool AreAlternatives(ControlElementId one, ControlElementId other) {
  auto isStick = [](ControlElementId id) { return id == ControlElementId::JoystickMove; };
  auto isSlider = [](ControlElementId id) {
    return id == ControlElementId::SliderMove || id == ControlElementId::JumpButton;
  };
  return (isStick(one) && isSlider(other)) || (isSlider(one) && isStick(other));
}

}  // namespace

ENGINE_CLASS(ControlElement);
ENGINE_CLASS(ControlElementSettings);

void ControlElement::Describe(engine::Description<ControlElement>& d) {
  d.Field("id", &ControlElement::id)
      .Needed("rectTransform", &ControlElement::rectTransform)
      .Needed("canvasGroup", &ControlElement::canvasGroup);
}

void ControlElement::Awake() {
  ControlsSettings& settings = GameSettings::Controls();
  UpdateOpacity(settings.ControlsOpacity);
  UpdateSettings();
  settings.ControlsOpacity.Changed.Add(this, &ControlElement::UpdateOpacity);
  settings.ControlsChanged.Add(this, &ControlElement::UpdateSettings);
  auto* around = Object().Parent() ? Object().Parent()->Get<engine::RectTransform>() : nullptr;
  if (around) around->SizeChanged.Add(this, &ControlElement::UpdateSettings);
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
  Resset();
}

void ControlElementSettings::Resset() {
  ControlElementData data = GameSettings::Controls().GetControlElementData(id);
  Place(*rectTransform, data);
  settled = GetData();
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
  Settle();
  touched = true;
}

void ControlElementSettings::Settle() {
  MoveIntoWindow(*rectTransform);
  // Check hidden controls, too: the player may choose the other movement controls later.
  for (auto* each : Object().Parent()->GetAllInChildren<ControlElementSettings>(true)) {
    if (each == this || AreAlternatives(id, each->id)) continue;
    if (!Covers(GetWorldRect(*rectTransform), GetWorldRect(*each->rectTransform))) continue;
    Place(*rectTransform, settled);
    ShowScale(settled.scale);
    scaleSlider->SetValueSilently(settled.scale);
    return;
  }
  settled = GetData();
}

void ControlElementSettings::ShowScale(float scale) {
  rectTransform->Object().SetLocalScale({scale, scale});
  // Scale the slider by the inverse factor, so that it keeps its size on the screen.
  if (scale > 0) scaleSlider->Object().SetLocalScale({1 / scale, 1 / scale});
}

void ControlElementSettings::OnDragBegin(const engine::PointerEvent&) {
  scaleSlider->Object().SetActive(false);
  touched = true;
}

void ControlElementSettings::OnPointerClick(const engine::PointerEvent&) {
  if (dragger->isDragged) return;
  scaleSlider->Object().SetActive(!scaleSlider->Object().ActiveSelf());
  // Draw this control on top, or its neighbours could hide the slider.
  Object().SetAsLastSibling();
}

}  // namespace game
