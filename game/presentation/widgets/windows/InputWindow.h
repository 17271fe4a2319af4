#pragma once

#include <string>

#include "engine/object/Event.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class TextField;
}

namespace game {

// Asks for a text. Typing goes to its field as soon as it is shown. Applying tells the text and
// leaves the window open, for the listener to judge.
class InputWindow : public Window {
 public:
  engine::Event<const std::string&> ApplyEvent;

  const std::string& Text() const;
  void SetText(const std::string& text);
  void Apply();
  // Lets typing go on after something else was open.
  void Focus();

  static void Describe(engine::Description<InputWindow>& d);

 protected:
  void OnOpened() override { Focus(); }

 private:
  engine::Ref<engine::TextField> inputField;
};

}  // namespace game
