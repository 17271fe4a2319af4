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

// The place for one ingredient of a recipe: shows what belongs there until something does, and
// tells what that is.
class IngredientHolder : public engine::Component {
 public:
  // Null for a place that the recipe doesn't need. Whatever lies there is let go.
  void SetIngredient(std::shared_ptr<const IIngredient> wanted);
  std::shared_ptr<ItemInstance> Item() const;
  // For when the bag has changed.
  void UpdateVisuals();

  static void Describe(engine::Description<IngredientHolder>& d);

 protected:
  void Awake() override;

 private:
  void TellWhatBelongsHere();
  void ShowBag(const IIngredient* wanted);

  engine::Ref<ItemHolder> itemHolder;
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::Label> amountLabel;
  engine::Ref<engine::Label> bagLabel;  // how much the bag has, as long as nothing lies here
  std::shared_ptr<const IIngredient> ingredient;
};

}  // namespace game
