/*
 * Connects a text field to the Window base class, and hands the entered text to the listeners of
 * ApplyEvent.
 */
#include "game/presentation/widgets/windows/InputWindow.h"

#include "engine/canvas/TextField.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(InputWindow);

void InputWindow::Describe(engine::Description<InputWindow>& d) {
  d.Base<Window>()
      .Needed("inputField", &InputWindow::inputField)
      .Method("Apply", &InputWindow::Apply);
}

const std::string& InputWindow::Text() const { return inputField->Text(); }

void InputWindow::SetText(const std::string& text) { inputField->SetText(text); }

void InputWindow::Apply() {
  // Passes a copy, because a listener may call SetText while it still reads the entered text.
  if (IsOpen()) ApplyEvent(std::string(Text()));
}

void InputWindow::Focus() { inputField->Focus(); }

}  // namespace game
