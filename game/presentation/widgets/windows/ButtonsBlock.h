#pragma once

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/WindowButton.h"

namespace game {

// A row of buttons in a window, such as the actions for an item. When the window shows another
// item, it calls Clear and adds new buttons, which reuse the old button objects. The Enter key
// presses the first button, or the one that was chosen with MakeMain.
class ButtonsBlock : public engine::Component {
 public:
  void AddButton(const std::string& text, std::function<void()> clickAction,
                 bool interactable = true);
  // Makes Enter press the button that was added last.
  void MakeMain();
  void Clear();
  // If the value is false, the buttons look the same, but pressing them has no effect.
  void SetButtonsEnabled(bool value);
  // Sets whether the Enter key presses a button of this row.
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
