// Windows that describe an item.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "engine/time/Routines.h"
#include "game/foundation/ActionData.h"
#include "game/items/tooltip/ItemInfoBlock.h"
#include "game/items/tooltip/ItemInspectionData.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
class ScrollView;
class Sprite;
}  // namespace engine

namespace game {

class ButtonsBlock;
class ButtonTick;
class Item;
class MovingText;
class WindowButton;

// Shows the whole description of an item. Some of it depends on the player who looks at the item.
class ItemDescriptionPanel : public engine::Component {
 public:
  void SetTranslation(const IItemInspectable& item, const Player* viewer);
  game::ButtonsBlock& ButtonsBlock() const { return *buttonsBlock; }

  static void Describe(engine::Description<ItemDescriptionPanel>& d);

 private:
  engine::Ref<engine::Image> itemIcon;
  engine::Ref<engine::Image> itemRarityFrame;
  engine::Ref<engine::Image> itemSubrarityFrame;
  engine::Ref<MovingText> nameText;
  engine::Ref<engine::Label> typeText;
  engine::Ref<engine::Label> rarityText;
  engine::Ref<engine::Label> amountText;
  engine::Ref<engine::Label> enchantmentText;
  engine::Ref<engine::SceneObject> enchantmentEffect;
  engine::Ref<engine::Label> descriptionText;
  // Each value, such as the level, needs one of these lines. Values beyond the last line aren't
  // shown.
  std::vector<engine::Ref<ItemInfoBlock>> blocks;
  engine::Ref<game::ButtonsBlock> buttonsBlock;
};

// Makes a window as low as its text allows. A text that is too long for the window's original
// height scrolls.
class ScalableItemWindow : public engine::Component {
 public:
  void SetTranslation(const IItemInspectable& item, const Player* viewer);
  game::ButtonsBlock& ButtonsBlock() const { return itemDescriptionPanel->ButtonsBlock(); }

  static void Describe(engine::Description<ScalableItemWindow>& d);

 protected:
  void Awake() override;

 private:
  // Called when the layout has measured the text.
  void Fit();

  engine::Ref<engine::RectTransform> rectTransform;
  engine::Ref<ItemDescriptionPanel> itemDescriptionPanel;
  engine::Ref<engine::ScrollView> scrollRect;
  engine::Ref<engine::RectTransform> content;
  float baseHeight = 0;
};

// Describes an item that doesn't belong to the player, so it offers no actions.
class InspectableItemWindow : public Window {
 public:
  // Opens the window for the item that a tile shows. Does nothing if the item has no description.
  static void Inspect(const std::shared_ptr<const IItemTranslatable>& pictured);
  void OpenWindow(std::shared_ptr<const IItemInspectable> shown, const Player* viewer);

  static void Describe(engine::Description<InspectableItemWindow>& d);

 private:
  engine::Ref<ScalableItemWindow> itemWindow;
  std::shared_ptr<const IItemInspectable> item;
};

// Protects a button that destroys something: the first press only turns the button red, and a
// second one soon after that counts. Presses are ignored until the player has had time to see the
// red button. Otherwise a double click would destroy the item.
class SafeDelete {
 public:
  // Passes true when the button begins to wait for the second press, and false when it stops
  // waiting.
  engine::Event<bool> ArmedChanged;

  // Returns true if the press counts as the second one.
  bool Press(engine::Component& window, engine::Button& button);
  void Reset(engine::Button& button);

 private:
  void SetArmed(bool value);

  engine::RoutineHandle forget;
  bool armed = false;
  double armedAt = 0;  // when the button turned red, in seconds of real time
};

// Describes an item that the player owns, with a button for each possible action.
class InteractableItemWindow : public Window {
 public:
  void OpenWindow(const std::shared_ptr<Item>& shown, Player& viewer);
  void Delete();

  // Raised when the window opens. Listeners add the actions that they offer for the item.
  using Actions = std::vector<ActionData<Player>>;
  static inline engine::Event<const std::shared_ptr<Item>&, Player&, Actions&> ActionsAskedEvent;

  static void Describe(engine::Description<InteractableItemWindow>& d);

 protected:
  void OnClosed() override;

 private:
  void AddActions(Player& viewer);
  void AddButton(const std::string& text, std::function<void()> action, bool interactable = true);
  void SetLocked(bool locked);
  void SetButtonsEnabled(bool on);
  void OnDeleteArmed(bool armed);

  engine::Ref<ScalableItemWindow> itemWindow;
  engine::Ref<engine::Button> deleteButton;
  engine::Ref<ButtonTick> lockTick;
  std::shared_ptr<Item> item;
  SafeDelete safeDelete;
  bool listens = false;
};

// Describes an item. The window is made for one item and destroyed when it closes, unless "store"
// is set. Lets the player lock and destroy an owned item, as far as "allowed" permits.
class ItemWindow : public Window {
 public:
  struct Allowed {
    bool close = true;
    bool destroy = true;
    bool lock = true;
  };

  void OpenWindow(const std::shared_ptr<IItemInspectable>& shown, const Player* viewer,
                  Allowed allowed);
  // Shows a button for buying, which works until the window closes. Only for windows that have a
  // buyButton in the JSON.
  void OfferToBuy(const std::string& text, std::function<void()> buy);
  void Lock();
  void Delete();

  static void Describe(engine::Description<ItemWindow>& d);

 protected:
  void OnClosed() override;

 private:
  void UpdateLock();

  engine::Ref<ScalableItemWindow> itemWindow;
  engine::Ref<engine::Button> closeButton;
  engine::Ref<engine::Button> deleteButton;
  engine::Ref<engine::Button> lockButton;
  engine::Ref<WindowButton> buyButton;
  engine::Ref<engine::Sprite> locked;
  engine::Ref<engine::Sprite> unlocked;
  bool store = false;  // whether a screen keeps the window for later
  std::shared_ptr<Item> item;
  SafeDelete safeDelete;
};

}  // namespace game
