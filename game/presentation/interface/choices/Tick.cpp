/*
 * Switches that hold a selected flag, run one of two authored events for the new state and then
 * tell listeners the value through Changed. Tick takes pointer clicks itself, TickOld is clicked
 * through an OnClick that content can call, and ButtonTick listens to a separate button, which
 * also decides whether it can be used.
 */
#include "game/presentation/interface/choices/Tick.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(Tick);
ENGINE_CLASS(VisualTickUI);
ENGINE_CLASS(TickOld);
ENGINE_CLASS(TextTick);
ENGINE_CLASS(ButtonTick);

void Tick::Describe(engine::Description<Tick>& d) {
  // SetValue has overloads, so the cast below picks the one with a single argument.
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
  // Stored before the events run, so a handler that reads the flag sees the new state. The events
  // also run if the value stays the same.
  selected = newSelected;
  (selected ? onSelected : onUnselected)();
  // Runs after the event for the state, so where both change the same thing, onDisabled has the
  // last word.
  if (!interactable) onDisabled();
  if (callback) Changed(newSelected);
}

void Tick::OnPointerClick(const engine::PointerEvent&) {
  // Holds back clicks only. SetValue doesn't look at interactable, so code and content can still
  // change a disabled tick.
  if (interactable) SetValue(!selected);
}

void VisualTickUI::Describe(engine::Description<VisualTickUI>& d) {
  d.Field("tick", &VisualTickUI::tick);
}

void TickOld::Describe(engine::Description<TickOld>& d) {
  d.Field("selected", &TickOld::selected)
      .Field("onSelected", &TickOld::onSelected)
      .Field("onUnselected", &TickOld::onUnselected)
      .Field("changed", &TickOld::Changed)
      .Method("SetValue", &TickOld::SetValue)
      .Method("OnClick", &TickOld::OnClick);
}

void TickOld::SetValue(bool newSelected) {
  // There is no check for an unchanged value: setting true twice runs onSelected and Changed
  // twice.
  selected = newSelected;
  (selected ? onSelected : onUnselected)();
  Changed(newSelected);
}

void TickOld::OnClick() {
  SetValue(!selected);
  // The sound belongs to the click, so a value set through SetValue alone is silent.
  AudioManager::PlaySound("Button");
}

void TextTick::Describe(engine::Description<TextTick>& d) {
  d.Base<TickOld>().Needed("text", &TextTick::text);
}

void TextTick::SetText(const std::string& caption) { text->SetText(caption); }

void ButtonTick::Describe(engine::Description<ButtonTick>& d) {
  d.Needed("button", &ButtonTick::button)
      .Field("selected", &ButtonTick::selected)
      .Field("onSelected", &ButtonTick::onSelected)
      .Field("onUnselected", &ButtonTick::onUnselected)
      .Field("changed", &ButtonTick::Changed)
      .Method("SetValue", &ButtonTick::SetValue);
}

void ButtonTick::Wake() { button->Clicked.Add(this, &ButtonTick::OnClick); }

void ButtonTick::SetValue(bool value) {
  // An unchanged value runs no events. A handler that sets the same value again therefore ends
  // here instead of going round in circles.
  if (value == selected) return;
  selected = value;
  (selected ? onSelected : onUnselected)();
  Changed(value);
}

// The button holds this state. There is no second copy here that could disagree with it.
bool ButtonTick::Interactable() const { return button->Interactable(); }

void ButtonTick::SetInteractable(bool interactable) { button->SetInteractable(interactable); }

}  // namespace game
