#pragma once

#include "game/items/screens/Workbench.h"
#include "game/trade/recipes/RecipeBase.h"

namespace game {

class IngredientHolder;
class ItemTranslation;
class RecipesPanel;
class Table;

// The workbench for crafting. The player selects a recipe, puts the ingredients into their slots,
// and gets the crafted item into the bag.
class CraftingUI : public Workbench {
 public:
  void Open(const Table& table);
  void OpenRecipesPanel();

  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<CraftingUI>& d);

 protected:
  void Awake() override;
  // A selected recipe is enough, even if no item is placed: some recipes cost only money.
  bool IsReady() const override { return bool(selectedRecipe); }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  Result TryWork() override;

 private:
  void Select(const RecipeBase& recipe);
  void SetRecipe(const RecipeBase* recipe);
  void DescribeResult();
  void AskForRecipe();
  RecipeBase::Placed Placed() const;
  // Makes each empty slot show how many pieces of its ingredient are in the bag.
  void ShowBag();

  engine::Ref<RecipesPanel> recipesPanel;
  std::vector<engine::Ref<IngredientHolder>> ingredientHolders;
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<ItemHolder> craftedItemHolder;
  engine::Ref<const RecipeBase> selectedRecipe;
};

}  // namespace game
