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

// Takes any number of items that the player drops there. They stay in their slots meanwhile, but
// nobody else can use them. A touch lets one go, and so does locking it; whatever hides the hopper
// lets all of them go.
class Hopper : public engine::Component, public engine::IDrop {
 public:
  using Items = std::vector<std::shared_ptr<Item>>;
  // False refuses an item, and tells the player why.
  using Filter = std::function<bool(const Item&)>;
  using Caption = std::function<std::string(const Item&)>;

  // The caption is written below each item.
  void Initialize(Filter newFilter, Caption newCaption);
  void AddItem(const std::shared_ptr<Item>& item) { AddItems({item}); }
  void AddItems(const Items& added);
  void Clear();
  // In the order in which they came.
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
  engine::Ref<engine::SceneObject> infoPanel;  // while it is empty
  Filter filter;
  Caption caption;
  AutoIncreasedList<ClickableItemTranslation*> translations{[this] { return CreateTile(); }};
  Items items;
  bool dirty = true;
};

}  // namespace game
