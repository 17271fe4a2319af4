// Windows that tell about one item.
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

// All that there is to say about an item, for one viewer.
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
  // As many as any item needs.
  std::vector<engine::Ref<ItemInfoBlock>> blocks;
  engine::Ref<game::ButtonsBlock> buttonsBlock;
};

// Keeps a window as low as what it shows, up to its own height. Beyond that it scrolls.
class ScalableItemWindow : public engine::Component {
 public:
  void SetTranslation(const IItemInspectable& item, const Player* viewer);
  game::ButtonsBlock& ButtonsBlock() const { return itemDescriptionPanel->ButtonsBlock(); }

  static void Describe(engine::Description<ScalableItemWindow>& d);

 protected:
  void Awake() override;

 private:
  // As soon as the layout knows how long the text is.
  void Fit();

  engine::Ref<engine::RectTransform> rectTransform;
  engine::Ref<ItemDescriptionPanel> itemDescriptionPanel;
  engine::Ref<engine::ScrollView> scrollRect;
  engine::Ref<engine::RectTransform> content;
  float baseHeight = 0;
};

// For what isn't the player's.
class InspectableItemWindow : public Window {
 public:
  // Tells the player what a picture stands for, if there is anything to tell.
  static void Inspect(const std::shared_ptr<const IItemTranslatable>& pictured);
  void OpenWindow(std::shared_ptr<const IItemInspectable> shown, const Player* viewer);

  static void Describe(engine::Description<InspectableItemWindow>& d);

 private:
  engine::Ref<ScalableItemWindow> itemWindow;
  std::shared_ptr<const IItemInspectable> item;
};

// Asks for a second press within a second before it lets something go for good. A double click
// counts as one press.
class SafeDelete {
 public:
  // Whether it waits for that second press.
  engine::Event<bool> ArmedChanged;

  // True with the second press.
  bool Press(engine::Component& window, engine::Button& button);
  void Reset(engine::Button& button);

 private:
  void SetArmed(bool value);

  engine::RoutineHandle forget;
  bool armed = false;
  double armedAt = 0;  // in real seconds
};

// For what the player owns: all that can be done with it.
class InteractableItemWindow : public Window {
 public:
  void OpenWindow(const std::shared_ptr<Item>& shown, Player& viewer);
  void Delete();

  // Whoever can do something with the player's things adds it here.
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

// One that is made for an item and goes when it closes, unless a screen keeps it. Offers to lock
// and to throw away, as far as its owner allows that.
class ItemWindow : public Window {
 public:
  struct Allowed {
    bool close = true;
    bool destroy = true;
    bool lock = true;
  };

  void OpenWindow(const std::shared_ptr<IItemInspectable>& shown, const Player* viewer,
                  Allowed allowed);
  // Until it closes. Only where content gives it a button for that.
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
  bool store = false;  // kept by its screen
  std::shared_ptr<Item> item;
  SafeDelete safeDelete;
};

}  // namespace game
