// Small icons with a number beside them, for prices, gifts, and amounts that the player owns.
#pragma once

#include <memory>
#include <vector>

#include "engine/canvas/PointerRouter.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace game {

class ItemAsset;
class ItemContainer;
class ItemInstance;

class CurrencyItemTranslation : public engine::Component {
 public:
  void Translate(engine::Ref<engine::Sprite> icon, int amount);
  void Clear();

  static void Describe(engine::Description<CurrencyItemTranslation>& d);

 private:
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> amountText;
};

// Shows how much of each given item a container holds. Doesn't follow later changes of the
// container.
class CurrencyItemPanel : public engine::Component {
 public:
  void Translate(const std::vector<engine::Ref<const ItemAsset>>& assets,
                 const ItemContainer& container);

  static void Describe(engine::Description<CurrencyItemPanel>& d);

 private:
  engine::Ref<engine::SceneObject> content;
  engine::TemplateOf<CurrencyItemTranslation> translationTemplate;
  AutoIncreasedList<CurrencyItemTranslation*> translations{
      [this] { return &translationTemplate.Create(content.Get()); }};
};

// Shows an item and its amount. A tap opens a window that describes the item.
class MiniItemTranslation : public engine::Component, public engine::IPointerClick {
 public:
  // "showSign" adds a plus sign, for items that the player gets.
  void Translate(std::shared_ptr<ItemInstance> shown, bool showSign);
  void Clear();
  void OnPointerClick(const engine::PointerEvent&) override { OnClick(); }
  void OnClick();

  static void Describe(engine::Description<MiniItemTranslation>& d);

 private:
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> amountText;
  std::shared_ptr<ItemInstance> item;
};

}  // namespace game
