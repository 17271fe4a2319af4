#pragma once

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/WindowButton.h"

namespace game {

// A row of buttons that a window fills anew for each thing it shows. The buttons are reused. Enter
// presses the first one, unless another was made the main one.
class ButtonsBlock : public engine::Component {
 public:
  void AddButton(const std::string& text, std::function<void()> clickAction,
                 bool interactable = true);
  // The one added last.
  void MakeMain();
  void Clear();
  // Off, presses are ignored while the buttons look as before.
  void SetButtonsEnabled(bool value);
  // Whether Enter presses one.
  void SetEnterEnabled(bool value);

  static void Describe(engine::Description<ButtonsBlock>& d);

 private:
  WindowButton* CreateButton();
  void UpdateKeys();

  engine::TemplateOf<WindowButton> buttonTemplate;
  AutoIncreasedList<WindowButton*> buttons{[this] { return CreateButton(); }};
  const WindowButton* main = nullptr;
  bool enterEnabled = true;
};

}  // namespace game
