#pragma once

#include "game/presentation/widgets/windows/Window.h"
#include "game/world/chests/LockedChest.h"

namespace engine {
class Label;
}

namespace game {

class ItemTranslationsPanel;

// Shows what a locked chest may hold, and what it costs to open it.
class ChestWindow : public Window {
 public:
  void Open(ChestEventArgs chest);
  // Tries to open the chest, and closes the window if that succeeds.
  void Click();

  static void Describe(engine::Description<ChestWindow>& d);

 private:
  void ShowOwned();

  engine::Ref<ItemTranslationsPanel> lootPanel;
  engine::Ref<ItemTranslationsPanel> pricePanel;
  engine::Ref<engine::SceneObject> priceCaption;
  engine::Ref<engine::Label> ownedText;  // how many of the required items the hero has
  ChestEventArgs args;
};

}  // namespace game
