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

// Shows a message or a question to the player. If newOnClick is passed to Open, the popup is a
// question: it then has a second button, which only closes the popup.
class PopupWindow : public Window {
 public:
  using Callback = std::function<void()>;

  // Pressing the button that shows textOnButton calls newOnClick and closes the popup. Closing the
  // popup in any way calls newOnClose.
  void Open(const std::string& heading, const std::string& description,
            const std::string& textOnButton = "", Callback newOnClick = {},
            Callback newOnClose = {}, float fontSize = 16);
  void Click();
  void Close() override;
  // The color stays when the popup is opened again.
  void SetHeadingColor(const engine::Color& color);

  static void Describe(engine::Description<PopupWindow>& d);

 private:
  void SetInteractable(bool interactable);

  engine::Ref<engine::Label> headingText;
  engine::Ref<engine::Label> descriptionText;
  engine::Ref<engine::Label> buttonText;
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Button> closeButton;  // can be null
  Callback onClick;
  Callback onClose;
  int openings = 0;  // number of calls of Open
};

}  // namespace game
