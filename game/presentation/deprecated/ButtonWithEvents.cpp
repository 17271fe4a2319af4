/*
 * Passes the interactable state on to the button, which is its only storage, and raises an event
 * for each change made through SetInteractable.
 */
#include "game/presentation/deprecated/ButtonWithEvents.h"

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ButtonWithEvents);

void ButtonWithEvents::Describe(engine::Description<ButtonWithEvents>& d) {
  d.Needed("button", &ButtonWithEvents::button)
      .Field("onBecameInteractive", &ButtonWithEvents::onBecameInteractive)
      .Field("onBecameNonInteractive", &ButtonWithEvents::onBecameNonInteractive)
      .Method("SetInteractable", &ButtonWithEvents::SetInteractable);
}

bool ButtonWithEvents::Interactable() const { return button->Interactable(); }

void ButtonWithEvents::SetInteractable(bool value) {
  if (button->Interactable() == value) return;
  // The button changes before the event is raised, so a listener that calls Interactable already
  // sees the new value.
  button->SetInteractable(value);
  (value ? onBecameInteractive : onBecameNonInteractive)();
}

}  // namespace game
