/*
 * Lets the player arrange the on-screen controls, and hands the changed arrangement to the
 * controls settings. Open prepares the elements and shows those that fit the chosen way of moving.
 * Close only deactivates the object; the elements' data is collected and saved in OnDisable.
 */
#include "game/interface/settings/ControlsLayoutPanel.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/GameSettings.h"
#include "game/interface/controls/ControlElement.h"

namespace game {

ENGINE_CLASS(ControlsLayoutPanel);

void ControlsLayoutPanel::Describe(engine::Description<ControlsLayoutPanel>& d) {
  d.Field("controlElements", &ControlsLayoutPanel::controlElements)
      .Method("Open", &ControlsLayoutPanel::Open)
      .Method("Close", &ControlsLayoutPanel::Close)
      .Method("Resset", &ControlsLayoutPanel::Resset);
}

void ControlsLayoutPanel::Open() {
  // The exchange returns the old flag, so the elements are initialized on the first opening only.
  if (!std::exchange(initialized, true)) {
    for (auto& element : controlElements) element->Initialize();
  }
  // With the value 1 the joystick shows and the slider and jump button hide; any other value does
  // the reverse. Elements with other ids keep their state.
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
  Object().SetActive(true);
}

void ControlsLayoutPanel::Close() { Object().SetActive(false); }

void ControlsLayoutPanel::Resset() {
  GameSettings::Controls().ClearControlElementsOverrides();
  for (auto& element : controlElements) element->Resset();
}

void ControlsLayoutPanel::OnDisable() {
  ControlsSettings& controls = GameSettings::Controls();
  for (auto& element : controlElements) {
    // Untouched elements are skipped, so opening and closing the panel alone writes no override
    // for them.
    if (element->Touched()) controls.SetControlElement(element->Id(), element->GetData());
  }
  controls.SaveIfDirty();
}

}  // namespace game
