/*
 * Holds on/off values that change by click or by code, and reports them through authored events.
 * Tick handles clicks itself and repeats its events on every SetValue, while ButtonTick listens to
 * a separate button and stays silent if the value is the same.
 */
#include "game/presentation/widgets/choices/Tick.h"

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(Tick);
ENGINE_CLASS(ButtonTick);

void Tick::Describe(engine::Description<Tick>& d) {
  d.Field("interactable", &Tick::interactable)
      .Field("selected", &Tick::selected)
      .Field("onSelected", &Tick::onSelected)
      .Field("onUnselected", &Tick::onUnselected)
      .Field("onDisabled", &Tick::onDisabled)
      .Field("changed", &Tick::Changed)
      .Method("SetValue", static_cast<void (Tick::*)(bool)>(&Tick::SetValue))
      .Method("SetInteractable", &Tick::SetInteractable);
}

void Tick::SetValue(bool newSelected, bool callback) {
  selected = newSelected;
  (selected ? onSelected : onUnselected)();
  // Comes after the event for the value, so a disabled look can override the one just set. After
  // SetInteractable(false), calling SetValue(Selected(), false) refreshes the look without raising
  // Changed.
  if (!interactable) onDisabled();
  if (callback) Changed(newSelected);
}

void Tick::OnPointerClick(const engine::PointerEvent&) {
  if (interactable) SetValue(!selected);
}

void ButtonTick::Describe(engine::Description<ButtonTick>& d) {
  d.Needed("button", &ButtonTick::button)
      .Field("selected", &ButtonTick::selected)
      .Field("onSelected", &ButtonTick::onSelected)
      .Field("onUnselected", &ButtonTick::onUnselected)
      .Field("changed", &ButtonTick::Changed)
      .Method("SetValue", &ButtonTick::SetValue);
}

void ButtonTick::Awake() { button->Clicked.Add(this, &ButtonTick::OnClick); }

void ButtonTick::SetValue(bool value) {
  if (value == selected) return;
  // Stored before the events, so a handler that sets the same value again returns at the check
  // above instead of looping.
  selected = value;
  (selected ? onSelected : onUnselected)();
  Changed(value);
}

bool ButtonTick::Interactable() const { return button->Interactable(); }

void ButtonTick::SetInteractable(bool interactable) { button->SetInteractable(interactable); }

}  // namespace game
