#pragma once

#include <functional>

#include "engine/canvas/PointerRouter.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/items/ItemAssetInfo.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

class CardContainer;
class IHasGemContainer;
class Item;

// Shows an item as a tile, the small square of which every list of items consists: the icon in a
// frame, and signs in the corners, such as the amount or a lock. Can also show an asset with an
// amount.
class ItemTranslation : public engine::Component {
 public:
  // Null hides the tile.
  void SetTranslation(const IItemTranslatable* shown);
  void Clear() { SetTranslation(nullptr); }

  static void Describe(engine::Description<ItemTranslation>& d);

 private:
  void ShowDurability(const IItemTranslatable& shown);
  void ShowSockets(const IHasGemContainer* owner);
  void ShowCard(const CardContainer* container);

  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Image> rarityImage;
  engine::Ref<engine::Image> subrarityImage;
  engine::Ref<engine::SceneObject> limited;
  engine::Ref<engine::SceneObject> lockedImage;
  engine::Ref<engine::SceneObject> boundImage;
  engine::Ref<engine::Label> amountText;
  engine::Ref<engine::Label> enchantmentText;
  engine::Ref<engine::SceneObject> almostBrokenFrame;
  engine::Ref<engine::SceneObject> brokenFrame;
  // One image for each socket that an item can have.
  std::vector<engine::Ref<engine::Image>> gemSlots;
  engine::Ref<engine::Sprite> emptyGemSlot;
  engine::Ref<engine::Sprite> fullGemSlot;
  engine::Ref<engine::Image> card;
};

// A tile for an item that doesn't belong to the player. A tap opens a window that describes the
// item.
class InspectableItemTranslation : public engine::Component, public engine::IPointerClick {
 public:
  void SetTranslation(std::shared_ptr<const IItemTranslatable> shown);
  void Clear() { SetTranslation(nullptr); }
  void OnPointerClick(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<InspectableItemTranslation>& d);

 private:
  engine::Ref<ItemTranslation> itemTranslation;
  bool allowInspection = true;
  std::shared_ptr<const IItemTranslatable> item;
};

// A tile that shows an item. The screen that creates the tile decides what a tap on it does. Can
// have a caption below the icon.
class ClickableItemTranslation : public engine::Component, public engine::IPointerClick {
 public:
  using ClickAction = std::function<void(const std::shared_ptr<Item>&)>;

  void Initialize(ClickAction onClick) { onClickAction = std::move(onClick); }
  void SetTranslation(std::shared_ptr<Item> shown, const std::string& text = "");
  void Clear() { SetTranslation(nullptr); }
  void OnPointerClick(const engine::PointerEvent&) override { onClickAction(item); }

  static void Describe(engine::Description<ClickableItemTranslation>& d);

 private:
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::Label> caption;
  std::shared_ptr<Item> item;
  ClickAction onClickAction;
};

// Shows any number of items in a row. Creates as many tiles as it needs.
class ItemTranslationsPanel : public engine::Component {
 public:
  using Shown = std::vector<std::shared_ptr<const IItemTranslatable>>;

  void SetTranslation(const Shown& shown);
  // Shows the items that the player would get.
  void SetTranslation(const std::vector<ItemAssetInfo>& shown);

  static void Describe(engine::Description<ItemTranslationsPanel>& d);

 private:
  InspectableItemTranslation* SpawnTranslation();

  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<InspectableItemTranslation> translationTemplate;
  AutoIncreasedList<InspectableItemTranslation*> translations{
      [this] { return SpawnTranslation(); }};
};

}  // namespace game
