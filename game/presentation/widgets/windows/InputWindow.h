#pragma once

#include <string>

#include "engine/object/Event.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class TextField;
}

namespace game {

// Asks the player for a text. The text field has the focus as soon as the window opens. Apply
// raises ApplyEvent with the text, but doesn't close the window. The listener does this if it
// accepts the text.
class InputWindow : public Window {
 public:
  engine::Event<const std::string&> ApplyEvent;

  const std::string& Text() const;
  void SetText(const std::string& text);
  void Apply();
  // Gives the focus back to the text field, for example after a popup was open.
  void Focus();

  static void Describe(engine::Description<InputWindow>& d);

 protected:
  void OnOpened() override { Focus(); }

 private:
  engine::Ref<engine::TextField> inputField;
};

}  // namespace game
