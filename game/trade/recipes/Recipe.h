// Recipes that always make the same item, and actions that change the item after it is made.
#pragma once

#include "game/trade/recipes/RecipeBase.h"

namespace game {

// Changes a crafted item, for example its level. Runs before the ingredients are used up. Also runs
// on the preview of the result, where placed is empty.
class CraftedAction : public engine::Authored {
 public:
  virtual void Invoke(ItemInstance& crafted, const RecipeBase::Placed& placed) const = 0;

  static void Describe(engine::Description<CraftedAction>&) {}
};

class Recipe : public RecipeBase {
 public:
  Ingredients GetIngredients() const override;
  std::shared_ptr<const IItemTranslatable> Result() const override;
  game::Price Price() const override { return price; }

  static void Describe(engine::Description<Recipe>& d);

 protected:
  std::shared_ptr<ItemInstance> Make(const Placed&) const override;
  void OnMade(ItemInstance& crafted, const Placed& placed) const override;

 private:
  ItemAssetInfo result;
  std::vector<ItemAssetInfo> requiredComponents;
  game::Price price;
  std::vector<std::unique_ptr<CraftedAction>> actions;
  // Shown to the player as the preview of the result.
  mutable std::shared_ptr<ItemInstance> cachedResult;
};

}  // namespace game
