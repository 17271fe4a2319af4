/*
 * Fills a row with buttons from a list that creates them on demand and hands them out again after
 * Clear. Whenever the main button or enterEnabled changes, UpdateKeys sets the hotkeys of the
 * buttons anew.
 */
#include "game/presentation/widgets/windows/ButtonsBlock.h"

#include "engine/canvas/Hotkey.h"
#include "engine/content/Describe.h"
#include "game/presentation/widgets/buttons/MainButton.h"

namespace game {

ENGINE_CLASS(ButtonsBlock);

void ButtonsBlock::Describe(engine::Description<ButtonsBlock>& d) {
  d.Needed("buttonTemplate", &ButtonsBlock::buttonTemplate);
}

WindowButton* ButtonsBlock::CreateButton() {
  WindowButton& button = buttonTemplate.Create(&Object());
  // Numbers start at 1: with a Count of 0, the name is Button1.
  button.Object().name = "Button" + std::to_string(buttons.Count() + 1);
  MakeMainButton(button.Object());
  return &button;
}

void ButtonsBlock::AddButton(const std::string& text, std::function<void()> clickAction,
                             bool interactable) {
  // A reused button still has the state of its last use, so its text, action, both switches and
  // its active state are all set again below.
  WindowButton& button = *buttons.GetNext();
  button.Initialize(text, std::move(clickAction));
  button.SetEnabled(true);
  button.SetInteractable(interactable);
  button.Object().SetActive(true);
  // An index of 1 means that this is the first button since Clear. It becomes the main one until
  // MakeMain chooses another.
  if (buttons.CurrentIndex() == 1) main = &button;
  UpdateKeys();
}

void ButtonsBlock::MakeMain() {
  // Call this after AddButton. After three buttons CurrentIndex is 3, and the last one is at index
  // 2.
  main = buttons[buttons.CurrentIndex() - 1];
  UpdateKeys();
}

void ButtonsBlock::SetEnterEnabled(bool value) {
  enterEnabled = value;
  UpdateKeys();
}

void ButtonsBlock::UpdateKeys() {
  for (WindowButton* button : buttons) {
    // Also switches off the hotkeys of the other buttons, so that Enter can't press the previous
    // main button as well.
    button->Object().GetRequired<engine::Hotkey>().SetEnabled(enterEnabled && button == main);
  }
}

void ButtonsBlock::Clear() {
  for (WindowButton* button : buttons) {
    button->Terminate();
    button->Object().SetActive(false);
  }
  // The objects stay in the list. Only the index starts again, so the next AddButton takes the
  // first button.
  buttons.ResetIndex();
}

void ButtonsBlock::SetButtonsEnabled(bool value) {
  for (WindowButton* button : buttons) button->SetEnabled(value);
}

}  // namespace game
