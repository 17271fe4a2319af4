/*
 * Connects a tick or a dropdown with the single callback that the owner of the row passes to
 * Initialize. A change by the player reaches OnChanged through the widget's event and goes on to
 * that callback. Initialize adds a listener each time, so it is meant to be called once for a row.
 */
#include "game/ui/settings/SettingsRows.h"

#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/presentation/widgets/choices/Tick.h"

namespace game {

ENGINE_CLASS(SettingsTick);
ENGINE_CLASS(SettingsDropdown);

void SettingsTick::Describe(engine::Description<SettingsTick>& d) {
  d.Needed("titleText", &SettingsTick::titleText)
      .Needed("tick", &SettingsTick::tick)
      .Field("textColorSelected", &SettingsTick::textColorSelected)
      .Field("textColorUnselected", &SettingsTick::textColorUnselected);
}

void SettingsTick::Initialize(bool value, std::function<void(bool)> onChange) {
  ShowValue(value);
  // Set before the listener is added, because OnChanged calls it without a check, and an empty
  // std::function throws.
  changed = std::move(onChange);
  tick->Changed.Add(this, &SettingsTick::OnChanged);
}

void SettingsTick::ShowValue(bool value) {
  // Passing false keeps the tick quiet. OnChanged calls this method, so an event from here would
  // lead back into it.
  tick->SetValue(value, false);
  titleText->SetColor(value ? textColorSelected : textColorUnselected);
}

void SettingsTick::OnChanged(bool value) {
  ShowValue(value);
  changed(value);
}

void SettingsDropdown::Describe(engine::Description<SettingsDropdown>& d) {
  d.Needed("titleText", &SettingsDropdown::titleText)
      .Needed("dropdown", &SettingsDropdown::dropdown);
}

void SettingsDropdown::Initialize(const std::vector<std::string>& options,
                                  const std::string& caption, int index,
                                  std::function<void(int)> onChange) {
  dropdown->ClearOptions();
  dropdown->AddOptions(options);
  // Must come before SetValueSilently, which replaces the caption if the index isn't 0.
  dropdown->SetCaptionText(caption);
  dropdown->SetValueSilently(index);
  changed = std::move(onChange);
  dropdown->Changed.Add(this, &SettingsDropdown::OnChanged);
}

}  // namespace game
