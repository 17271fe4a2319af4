#pragma once

#include "game/items/screens/Workbench.h"
#include "game/trade/recipes/RecipeBase.h"

namespace game {

class IngredientHolder;
class ItemTranslation;
class RecipesPanel;
class Table;

// Where something is made by a recipe: one chooses it, puts in what it needs, and gets the result
// into the bag.
class CraftingUI : public Workbench {
 public:
  void Open(const Table& table);
  void OpenRecipesPanel();

  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<CraftingUI>& d);

 protected:
  void Awake() override;
  // Some recipes cost only money.
  bool IsReady() const override { return bool(selectedRecipe); }
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void Show() override;
  Result TryWork() override;

 private:
  void Select(const RecipeBase& recipe);
  void SetRecipe(const RecipeBase* recipe);
  void TellOfResult();
  void AskForRecipe();
  RecipeBase::Placed Placed() const;
  // What is left of it for the empty places.
  void ShowBag();

  engine::Ref<RecipesPanel> recipesPanel;
  std::vector<engine::Ref<IngredientHolder>> ingredientHolders;
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<ItemHolder> craftedItemHolder;
  engine::Ref<const RecipeBase> selectedRecipe;
};

}  // namespace game
