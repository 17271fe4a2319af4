// The list in which the player selects a recipe for the CraftingUI.
#pragma once

#include <functional>
#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/AutoIncreasedList.h"

namespace engine {
class Label;
class RectTransform;
class ScrollView;
}  // namespace engine

namespace game {

class InspectableItemTranslation;
class IRecipeGroup;
class Player;
struct Price;
class RecipeBase;
class Table;
class TabsPanel;

// One recipe in the list: its result, its ingredients, its price, and whether the player can craft
// it now. A tap on the row selects the recipe. A tap on an icon describes that item.
class RecipeUI : public engine::Component {
 public:
  using Chosen = std::function<void(const RecipeBase&)>;

  void Initialize(Chosen callback) { onSelect = std::move(callback); }
  void SetTranslation(const RecipeBase& shown);
  // Shows the row anew. Call this after the contents of the bag have changed.
  void Refresh() { SetTranslation(*recipe); }
  void Select();

  static void Describe(engine::Description<RecipeUI>& d);

 private:
  void ShowPrice(const Price& price, bool canPay);

  engine::Ref<InspectableItemTranslation> resultTranslation;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> priceText;
  engine::Ref<engine::SceneObject> possible;
  // One icon for each ingredient. There must be enough for the recipe with the most ingredients.
  std::vector<engine::Ref<InspectableItemTranslation>> ingredientTranslations;
  engine::Ref<const RecipeBase> recipe;
  Chosen onSelect;
};

class RecipesPanel : public engine::Component {
 public:
  void Initialize(RecipeUI::Chosen callback) { onSelect = std::move(callback); }
  // Makes a tab for each group of recipes, and opens the first.
  void SetTranslation(const Table& table, const Player& player);
  void Open();
  void Close();

  static void Describe(engine::Description<RecipesPanel>& d);

 private:
  void ShowGroup(const IRecipeGroup& group);
  RecipeUI* MakeRow();

  engine::Ref<TabsPanel> tabsPanel;
  engine::Ref<engine::ScrollView> scroll;
  engine::Ref<engine::RectTransform> content;
  engine::TemplateOf<RecipeUI> recipeUITemplate;
  AutoIncreasedList<RecipeUI*> recipesUI{[this] { return MakeRow(); }};
  RecipeUI::Chosen onSelect;
};

}  // namespace game
