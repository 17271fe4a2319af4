/*
 * Links the movable controls on the screen with the stored layout. Opening shows either the
 * joystick or the move slider with the jump button, depending on the movement setting. Closing
 * copies the elements that were touched into ControlsSettings and saves them once at the end.
 */
#include "game/ui/settings/ControlsLayoutPanel.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/GameSettings.h"
#include "game/ui/controls/ControlElement.h"

namespace game {

ENGINE_CLASS(ControlsLayoutPanel);

void ControlsLayoutPanel::Describe(engine::Description<ControlsLayoutPanel>& d) {
  d.Base<Window>()
      .Field("controlElements", &ControlsLayoutPanel::controlElements)
      .Method("Resset", &ControlsLayoutPanel::Resset);
}

void ControlsLayoutPanel::OnOpened() {
  // std::exchange sets the flag and returns its old value, so the elements are initialized on the
  // first opening only.
  if (!std::exchange(initialized, true)) {
    for (auto& element : controlElements) element->Initialize();
  }
  // Read at every opening, because the player may have chosen another way to move since the last
  // one.
  bool stick = GameSettings::Controls().MovementControl == 1;
  for (auto& element : controlElements) {
    switch (element->Id()) {
      case ControlElementId::SliderMove:
      case ControlElementId::JumpButton:
        element->Object().SetActive(!stick);
        break;
      case ControlElementId::JoystickMove:
        element->Object().SetActive(stick);
        break;
      default:
        break;
    }
  }
}

void ControlsLayoutPanel::Resset() {
  GameSettings::Controls().ClearControlElementsOverrides();
  for (auto& element : controlElements) element->Resset();
}

void ControlsLayoutPanel::OnClosed() {
  ControlsSettings& controls = GameSettings::Controls();
  for (auto& element : controlElements) {
    // Elements that weren't touched are skipped, so closing stores nothing for them.
    if (!element->Touched()) continue;
    element->Settle();  // the player may still be dragging it
    controls.SetControlElement(element->Id(), element->GetData());
  }
  controls.SaveIfDirty();
}

}  // namespace game
