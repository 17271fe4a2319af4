#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace game {

class ClickableItemTranslation;
class Item;

// An area onto which the player drops any number of items, for example to sell them. The items stay
// in their slots of the bag, but are blocked for other windows. The hopper releases an item when
// the player taps or locks it, and all items when it is hidden.
class Hopper : public engine::Component, public engine::IDrop {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;
  // Returns false to refuse an item. The filter itself tells the player why.
  using Filter = std::function<bool(const Item&)>;
  using Caption = std::function<std::string(const Item&)>;

  // newCaption returns the text below an item.
  void Initialize(Filter newFilter, Caption newCaption);
  void AddItem(const std::shared_ptr<Item>& item) { AddItems({item}); }
  void AddItems(const Items& added);
  void Clear();
  // In the order in which the player added them.
  const Items& GetItems() const { return items; }

  engine::Event<> ItemsChanged;

  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<Hopper>& d);

 protected:
  void LateUpdate() override;
  void OnDisable() override { Clear(); }

 private:
  void TryHold(const std::shared_ptr<Item>& item);
  void Release(Item& item);
  void OnItemChanged();
  void OnChanged();
  void UpdateUI();
  ClickableItemTranslation* CreateTile();

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<ClickableItemTranslation> tileTemplate;
  engine::Ref<engine::SceneObject> infoPanel;  // visible while the hopper is empty
  Filter filter;
  Caption caption;
  AutoIncreasedList<ClickableItemTranslation*> translations{[this] { return CreateTile(); }};
  Items items;
  bool dirty = true;
};

}  // namespace game
