#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class ButtonsBlock;
class IItemContainer;
class InputWindow;
class ItemSelectorWindow;
class RadioPanel;
class TabsPanel;

// Shows the interface's windows with something in them, to look at and to try, over a running game
// or a paused one, whose own interface it hides. Its buttons call these from
// content/interface/gallery.
class InterfaceGallery : public engine::Component {
 public:
  InterfaceGallery();
  ~InterfaceGallery() override;

  void Ask();
  void Tell();
  void WaitAWhile();
  // Out of the things that content lists, until none is left.
  void ChooseItems();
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
  engine::Ref<ItemSelectorWindow> selectorWindow;
  std::vector<ItemAssetInfo> goods;
  std::unique_ptr<IItemContainer> offered;
};

}  // namespace game
