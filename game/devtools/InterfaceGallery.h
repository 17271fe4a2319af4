#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class ButtonsBlock;
class InputWindow;
class RadioPanel;
class TabsPanel;

// Shows the interface's windows with something in them, to look at and to try, over a running game
// or a paused one, whose own interface it hides. Its buttons call these from
// content/interface/gallery.
class InterfaceGallery : public engine::Component {
 public:
  void Ask();
  void Tell();
  void WaitAWhile();
  // Floating ones, over the middle of the view.
  void ShowTexts();
  void SetPaused(bool paused);

  static void Describe(engine::Description<InterfaceGallery>& d);

 protected:
  void Start() override;
  void OnDisable() override { SetPaused(false); }

 private:
  void Greet(const std::string& name);

  engine::Ref<TabsPanel> tabs;
  engine::Ref<ButtonsBlock> buttons;
  engine::Ref<RadioPanel> choice;
  engine::Ref<InputWindow> nameWindow;
};

}  // namespace game
