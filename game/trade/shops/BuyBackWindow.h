#pragma once

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/items/screens/ItemSelector.h"

namespace game {

class ItemContainer;
class ItemWindow;

// Lets the player buy back the items that were added to this window, one at a time. MerchantUI
// doesn't use this window: it keeps a separate list of sold items.
class BuyBackWindow : public Window {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;

  void Add(std::shared_ptr<Item> item) { AddRange({std::move(item)}); }
  void AddRange(const Items& items);
  const Items& SoldItems() const { return soldItems; }
  void Open();
  void BuyItemBack(const std::shared_ptr<Item>& item);

  static void Describe(engine::Description<BuyBackWindow>& d);

 private:
  void UpdateUI();
  void SelectItem(const std::shared_ptr<Item>& item);
  SelectableItemTranslation* CreateTile();

  engine::Ref<engine::SceneObject> translationsParent;
  engine::TemplateOf<SelectableItemTranslation> translationTemplate;
  engine::Ref<ItemWindow> itemWindow;
  AutoIncreasedList<SelectableItemTranslation*> translations{[this] { return CreateTile(); }};
  Items soldItems;
  engine::Ref<ItemContainer> itemContainer;
};

}  // namespace game
