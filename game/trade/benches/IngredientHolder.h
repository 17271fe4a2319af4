#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Label;
}

namespace game {

class IIngredient;
class ItemHolder;
class ItemInstance;
class ItemTranslation;

// The slot for one ingredient of a recipe, with a text of how much is needed. While the slot is
// empty, the icon of the ingredient stands in it. A tap on the empty slot describes the ingredient.
class IngredientHolder : public engine::Component {
 public:
  // Null for a slot that the recipe doesn't use. An item that lies in the slot returns to the bag.
  void SetIngredient(std::shared_ptr<const IIngredient> wanted);
  std::shared_ptr<ItemInstance> Item() const;
  // Call this after the bag has changed, too: an empty slot shows how many ingredients the bag has.
  void UpdateVisuals();

  static void Describe(engine::Description<IngredientHolder>& d);

 protected:
  void Awake() override;

 private:
  void DescribeIngredient();
  void ShowBag(const IIngredient* wanted);

  engine::Ref<ItemHolder> itemHolder;
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::Label> amountLabel;
  engine::Ref<engine::Label> bagLabel;  // shows how many the bag has, while the slot is empty
  std::shared_ptr<const IIngredient> ingredient;
};

}  // namespace game
