// Lets the player pick one thing after the other out of items that may change meanwhile.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class RectTransform;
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

// The items, page by page, with a mark on the selected one. When that goes, its neighbour is next.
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
  // Of one page.
  std::vector<engine::Ref<SelectableItemTranslation>> translations;
  engine::Ref<SelectableItemTranslation> selectedTranslation;
  SelectableItemTranslation::SelectAction onTranslationSelectedAction;
  engine::Ref<IItemContainer> itemContainer;
  std::vector<std::shared_ptr<Item>> buffer;
};

// Tells about the selected item, and offers to do with it what the selection is for.
class SelectableItemWindow : public engine::Component {
 public:
  void Open(const Item& item, const std::string& buttonText, std::function<void()> onClick);

  static void Describe(engine::Description<SelectableItemWindow>& d);

 private:
  engine::Ref<ItemDescriptionPanel> itemDescriptionPanel;
  engine::Ref<WindowButton> selectButton;
  engine::Ref<engine::RectTransform> content;
};

class ItemSelectorWindow : public Window {
 public:
  using ItemSelectedAction = std::function<void(const std::shared_ptr<Item>&)>;
  using ButtonTextFunc = std::function<std::string(const Item&)>;

  // Closes itself when the last item has gone.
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
