/*
 * Shows the stored control settings in the widgets and writes the player's choices straight back.
 * Awake fills the widgets once, while the text about the keys is built anew each time the panel is
 * enabled. SelectMovementControl and SetOpacity change the settings at once, and SaveIfDirty runs
 * when the panel is disabled.
 */
#include "game/ui/settings/ControlsSettingsPanel.h"

#include <cmath>

#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/device/Window.h"
#include "game/core/GameSettings.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/choices/RadioPanel.h"

namespace game {

ENGINE_CLASS(ControlsSettingsPanel);

void ControlsSettingsPanel::Describe(engine::Description<ControlsSettingsPanel>& d) {
  d.Needed("radioPanel", &ControlsSettingsPanel::radioPanel)
      .Needed("opacitySlider", &ControlsSettingsPanel::opacitySlider)
      .Needed("opacityPercentText", &ControlsSettingsPanel::opacityPercentText)
      .Needed("keysText", &ControlsSettingsPanel::keysText)
      .Method("SelectMovementControl", &ControlsSettingsPanel::SelectMovementControl)
      .Method("SetOpacity", &ControlsSettingsPanel::SetOpacity);
}

void ControlsSettingsPanel::Awake() {
  float opacity = GameSettings::Controls().ControlsOpacity;
  // The slider is set silently, so SetOpacity is called by hand to give the percent label its
  // first text.
  opacitySlider->SetValueSilently(opacity);
  SetOpacity(opacity);
  radioPanel->Initialize();
  radioPanel->Select(GameSettings::Controls().MovementControl);
}

// Shows the text about the keys. The text contains names of keys on a US keyboard, such as "{Q}".
// Replaces each name by the letter that the same key has on the player's keyboard.
void ControlsSettingsPanel::OnEnable() {
  std::string text = Localize("ControlsKeys");
  // The braces belong to the searched text, so a Q elsewhere in a sentence stays as it is.
  for (const auto& [key, name] : engine::NamesOf<engine::Key>()) {
    text = Replace(text, "{" + name + "}", Localize(engine::Window::SignOf(key)));
  }
  keysText->SetText(text);
}

void ControlsSettingsPanel::OnDisable() { GameSettings::Controls().SaveIfDirty(); }

void ControlsSettingsPanel::SelectMovementControl(int index) {
  GameSettings::Controls().MovementControl.SetValue(index);
}

void ControlsSettingsPanel::SetOpacity(double opacity) {
  GameSettings::Controls().ControlsOpacity.SetValue(static_cast<float>(opacity));
  // Rounds instead of cutting off: 0.29 * 100 is slightly less than 29 as a double, and still
  // shows "29%".
  opacityPercentText->SetText(std::to_string(std::lround(opacity * 100)) + "%");
}

}  // namespace game
