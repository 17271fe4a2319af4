// Small pictures with a number beside them: prices, gifts, and what one has of something.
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

// How many of some items a container holds, as of the moment when it was filled.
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

// An item and how many of it. A touch tells what it is.
class MiniItemTranslation : public engine::Component, public engine::IPointerClick {
 public:
  // The sign stands before what one gets.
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
