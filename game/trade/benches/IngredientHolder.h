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
  // Pass null for a slot that the recipe doesn't use. An item that still lies in the slot returns
  // to the bag.
  void SetIngredient(std::shared_ptr<const IIngredient> wanted);
  std::shared_ptr<ItemInstance> Item() const;
  // Call this also after the contents of the bag have changed: an empty slot shows how many pieces
  // of its ingredient are in the bag.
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
  // Says how many pieces are in the bag. Visible while the slot is empty.
  engine::Ref<engine::Label> bagLabel;
  std::shared_ptr<const IIngredient> ingredient;
};

}  // namespace game
