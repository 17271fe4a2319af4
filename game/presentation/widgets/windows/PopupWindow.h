#pragma once

#include <functional>
#include <string>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Label;
struct Color;
}  // namespace engine

namespace game {

// Tells or asks the player something. With something to do on its button it is a question, and also
// shows a second, safe button that just closes it.
class PopupWindow : public Window {
 public:
  using Callback = std::function<void()>;

  // The click also closes; closing by any other way only runs the second callback.
  void Open(const std::string& heading, const std::string& description,
            const std::string& textOnButton = "", Callback newOnClick = {},
            Callback newOnClose = {}, float fontSize = 16);
  void Click();
  void Close() override;
  // Stays for later openings.
  void SetHeadingColor(const engine::Color& color);

  static void Describe(engine::Description<PopupWindow>& d);

 private:
  void SetInteractable(bool interactable);

  engine::Ref<engine::Label> headingText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<engine::Label> buttonText;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Button> closeButton;  // may be none
  Callback onClick;
  Callback onClose;
  int openings = 0;  // number of calls of Open
};

}  // namespace game
