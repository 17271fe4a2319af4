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

// Opens the game's windows with sample texts and items, so that a developer can look at them and
// try them. Works over a running or a paused game, and hides the game's own user interface. The
// buttons in content/interface/gallery call the public methods.
class InterfaceGallery : public engine::Component {
 public:
  InterfaceGallery();
  ~InterfaceGallery() override;

  void Ask();
  void Tell();
  void WaitAWhile();
  // Lets the player take items, one by one, from the list "goods" in the content file (JSON).
  void ChooseItems();
  // Shows floating texts in the middle of the camera's view.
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
