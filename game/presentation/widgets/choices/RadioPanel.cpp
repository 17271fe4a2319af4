/*
 * Makes a group of buttons act as one choice. A click changes the look of the clicked button,
 * which then raises its event with its index. The panel answers by unselecting the other buttons
 * and passing the index on through its own event. This needs Initialize first, as it gives out the
 * indexes and connects the buttons.
 */
#include "game/presentation/widgets/choices/RadioPanel.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(RadioButtonSettings);
ENGINE_CLASS(RadioButton);
ENGINE_CLASS(RadioPanel);

void RadioButtonSettings::Describe(engine::Description<RadioButtonSettings>& d) {
  d.Field("iconSpriteOn", &RadioButtonSettings::iconSpriteOn)
      .Field("iconSpriteOff", &RadioButtonSettings::iconSpriteOff)
      .Field("textColorOn", &RadioButtonSettings::textColorOn)
      .Field("textColorOff", &RadioButtonSettings::textColorOff);
}

void RadioButton::Describe(engine::Description<RadioButton>& d) {
  d.Needed("icon", &RadioButton::icon)
      .Needed("text", &RadioButton::text)
      .Needed("settings", &RadioButton::settings);
}

void RadioButton::Select() {
  SetVisuals(true);
  SelectedEvent(index);
}

void RadioButton::SetVisuals(bool selected) {
  icon->SetSprite(selected ? settings->iconSpriteOn : settings->iconSpriteOff);
  text->SetColor(selected ? settings->textColorOn : settings->textColorOff);
}

void RadioPanel::Describe(engine::Description<RadioPanel>& d) {
  d.Field("buttons", &RadioPanel::buttons)
      .Field("selectedEvent", &RadioPanel::selectedEvent)
      .Method("Select", &RadioPanel::Select);
}

void RadioPanel::Initialize() {
  // A second pass would add the handler again, and each click would then raise selectedEvent
  // twice.
  if (initialized) return;
  initialized = true;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    // The index is the button's place in the list. UnselectAllExcept relies on this to tell which
    // button to leave alone.
    buttons[i]->index = static_cast<int>(i);
    buttons[i]->SelectedEvent.Add(this, &RadioPanel::OnButtonSelected);
  }
}

void RadioPanel::Select(int index) {
  // An index outside the list is ignored. Without this check it would match no button, and all of
  // them would look unselected.
  if (index >= 0 && index < static_cast<int>(buttons.size())) UnselectAllExcept(index);
}

void RadioPanel::OnButtonSelected(int index) {
  // The other buttons change first, so handlers of selectedEvent find the panel already showing
  // the new choice.
  UnselectAllExcept(index);
  selectedEvent(index);
}

void RadioPanel::UnselectAllExcept(int index) {
  for (int i = 0; i < static_cast<int>(buttons.size()); ++i) {
    if (i != index) buttons[static_cast<std::size_t>(i)]->SetUnselected();
  }
}

}  // namespace game
