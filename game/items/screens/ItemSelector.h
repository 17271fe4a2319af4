// A window in which the player selects items one after the other. The items may change while it is
// open.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class ScrollView;
}

namespace game {

class IItemContainer;
class Item;
class ItemDescriptionPanel;
class ItemTranslation;
class PageButtons;
class WindowButton;

class SelectableItemTranslation : public engine::Component {
 public:
  using SelectAction = std::function<void(SelectableItemTranslation&)>;

  void Initialize(SelectAction onSelected) { selectAction = std::move(onSelected); }
  const std::shared_ptr<game::Item>& Item() const { return item; }
  void SetTranslation(std::shared_ptr<game::Item> shown);
  void Clear() { SetTranslation(nullptr); }
  void Click() { selectAction(*this); }

  static void Describe(engine::Description<SelectableItemTranslation>& d);

 private:
  engine::Ref<ItemTranslation> translation;
  SelectAction selectAction;
  std::shared_ptr<game::Item> item;
};

// Shows the items in pages and highlights the selected one. When the selected item disappears,
// selects the nearest one.
class SelectableItemsPanel : public engine::Component {
 public:
  void Initialize(SelectableItemTranslation::SelectAction onSelected);
  void SetTarget(IItemContainer& container);
  void Clear();

  static void Describe(engine::Description<SelectableItemsPanel>& d);

 private:
  void OnItemsChanged();
  void OnTurned();
  void UpdateUI();
  void SelectTranslation(SelectableItemTranslation& tile);
  SelectableItemTranslation& NearestToSelected() const;

  engine::Ref<engine::SceneObject> itemSelector;
  engine::Ref<PageButtons> pages;
  // The tiles of one page.
  std::vector<engine::Ref<SelectableItemTranslation>> translations;
  engine::Ref<SelectableItemTranslation> selectedTranslation;
  SelectableItemTranslation::SelectAction onTranslationSelectedAction;
  engine::Ref<IItemContainer> itemContainer;
  std::vector<std::shared_ptr<Item>> buffer;
};

// Describes the selected item. Also has a button, such as "Sell". The caller sets its text and what
// it does.
class SelectableItemWindow : public engine::Component {
 public:
  void Open(const Item& item, const std::string& buttonText, std::function<void()> onClick);

  static void Describe(engine::Description<SelectableItemWindow>& d);

 private:
  engine::Ref<ItemDescriptionPanel> itemDescriptionPanel;
  engine::Ref<WindowButton> selectButton;
  engine::Ref<engine::ScrollView> scroll;
};

class ItemSelectorWindow : public Window {
 public:
  using ItemSelectedAction = std::function<void(const std::shared_ptr<Item>&)>;
  using ButtonTextFunc = std::function<std::string(const Item&)>;

  // The window closes by itself when no items are left.
  void Open(IItemContainer& container, ItemSelectedAction onSelected, ButtonTextFunc buttonText);

  static void Describe(engine::Description<ItemSelectorWindow>& d);

 protected:
  void OnClosed() override;

 private:
  void SelectTranslation(const SelectableItemTranslation& tile);
  void TakeSelected(const std::shared_ptr<Item>& item);

  engine::Ref<SelectableItemsPanel> itemsPanel;
  engine::Ref<SelectableItemWindow> selectableItemWindow;
  bool initialized = false;
  ItemSelectedAction itemSelectedAction;
  ButtonTextFunc buttonTextFunc;
  engine::Ref<IItemContainer> itemContainer;
};

}  // namespace game
