/*
 * Lists the recipes of a crafting table, grouped by tabs, and reports the one that the player
 * picks. RecipesPanel::SetTranslation makes a tab for each group, and selecting a tab calls
 * ShowGroup, which fills one row per recipe. Each row compares its recipe with the bag and wallet
 * of the current player. A selection travels from RecipeUI::Select through the callback set in
 * MakeRow to the panel's onSelect.
 */
#include "game/trade/benches/RecipesPanel.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/trade/recipes/Table.h"

namespace game {

ENGINE_CLASS(RecipeUI);
ENGINE_CLASS(RecipesPanel);

namespace {

// An ingredient with an icon that is marked while the bag has too few of that ingredient.
struct ShownIngredient : IItemTranslatable, IItemInspectable {
  std::shared_ptr<const IIngredient> ingredient;
  // This row's own copy of the ingredient's data, in which Limited can be set without affecting
  // the ingredient. Inspection still goes to the ingredient itself.
  ItemTranslationData data;

  ItemTranslationData GetTranslationData() const override { return data; }
  ItemInspectionData GetInspectableData(const Player* viewer) const override {
    return ingredient->GetInspectableData(viewer);
  }
};

}  // namespace

void RecipeUI::Describe(engine::Description<RecipeUI>& d) {
  d.Needed("resultTranslation", &RecipeUI::resultTranslation)
      .Needed("nameText", &RecipeUI::nameText)
      .Field("priceText", &RecipeUI::priceText)
      .Needed("possible", &RecipeUI::possible)
      .Needed("ingredientTranslations", &RecipeUI::ingredientTranslations)
      .Method("Select", &RecipeUI::Select);
}

// Needs a current player, whose bag decides which marks the row gets. The recipe is remembered for
// Select.
void RecipeUI::SetTranslation(const RecipeBase& shown) {
  recipe = &shown;
  const auto result = shown.Result();
  resultTranslation->SetTranslation(result);
  nameText->SetText(shown.LocalizedName());
  nameText->SetColor(result->GetTranslationData().RarityColor);
  ItemContainer& bag = PlayerItems::Of(*Player::Current()).Inventory();
  const Price price = shown.Price();
  const bool canPay = bag.Wallet().CanAfford(price);
  // This mark requires both money and ingredients, whereas the color of the price depends on the
  // money alone.
  possible->SetActive(canPay && shown.HasIngredients(bag));
  // The price label is optional: Describe registers it with Field and not with Needed.
  if (priceText) ShowPrice(price, canPay);
  auto ingredients = shown.GetIngredients();
  // Drop ingredients of which none are required, so that they don't take up an icon.
  std::erase_if(ingredients, [](const auto& each) { return each->RequiredAmount() == 0; });
  std::vector<std::shared_ptr<ShownIngredient>> things;
  for (const auto& each : ingredients) {
    auto thing = std::make_shared<ShownIngredient>();
    thing->ingredient = each;
    thing->data = each->GetTranslationData();
    // A recipe can list the same ingredient several times, such as three pieces of equipment. Mark
    // the second one as missing if the bag has only enough for the first.
    const auto before = std::ranges::count_if(things, [&](const auto& other) {
      return other->data.IconSprite == thing->data.IconSprite &&
             other->data.RaritySprite == thing->data.RaritySprite;
    });
    // Entries count as the same ingredient if their icon and rarity sprites match. With three such
    // entries of one piece each and two pieces in the bag, the tests are 2 < 1, 2 < 2 and 2 < 3,
    // so only the third is marked. The entry is added to the list afterwards, so it doesn't count
    // itself.
    thing->data.Limited = each->CountIn(bag, true) < (before + 1) * each->RequiredAmount();
    things.push_back(thing);
  }
  for (std::size_t i = 0; i < ingredientTranslations.size(); ++i) {
    // Pass null to the surplus icons, or they would keep the ingredients of the recipe shown
    // before.
    ingredientTranslations[i]->SetTranslation(i < things.size() ? things[i] : nullptr);
  }
}

// A recipe that costs nothing gets an empty text instead of a zero.
void RecipeUI::ShowPrice(const Price& price, bool canPay) {
  constexpr engine::Color affordable{0.96f, 0.82f, 0.48f}, tooDear{1, 0.49f, 0.42f};
  priceText->SetText(price.Amount == 0 ? ""
                                       : GetIconCode(price.CurrencyType) +
                                             NumberToStringK(static_cast<float>(price.Amount)));
  priceText->SetColor(canPay ? affordable : tooDear);
}

void RecipeUI::Select() {
  // Does nothing until the row has both a recipe and a callback.
  if (recipe && onSelect) onSelect(*recipe);
}

void RecipesPanel::Describe(engine::Description<RecipesPanel>& d) {
  d.Needed("tabsPanel", &RecipesPanel::tabsPanel)
      .Needed("scroll", &RecipesPanel::scroll)
      .Needed("content", &RecipesPanel::content)
      .Needed("recipeUITemplate", &RecipesPanel::recipeUITemplate)
      .Method("Open", &RecipesPanel::Open)
      .Method("Close", &RecipesPanel::Close);
}

void RecipesPanel::Open() {
  Object().SetActive(true);
  // The bag may have changed while the panel was closed, and the marks in the rows depend on it.
  for (RecipeUI* row : recipesUI) row->Refresh();
}
void RecipesPanel::Close() { Object().SetActive(false); }

RecipeUI* RecipesPanel::MakeRow() {
  RecipeUI& row = recipeUITemplate.Create(&content->Object());
  row.Object().name = "Recipe" + std::to_string(recipesUI.Count() + 1);
  // The callback looks up onSelect at the time of the selection, so a handler that is set after
  // the row was made still gets called. One must be set by then.
  row.Initialize([this](const RecipeBase& chosen) { onSelect(chosen); });
  return &row;
}

void RecipesPanel::SetTranslation(const Table& table, const Player& player) {
  std::vector<TabData> tabs;
  for (const auto& group : table.GetGroups(player)) {
    // Copy the group pointer into the action, because the loop variable is gone by the time a tab
    // is selected.
    tabs.push_back({Localize(group->Name()), [this, group] { ShowGroup(*group); }});
  }
  tabsPanel->SetTranslation(tabs);
  // Only a tab's action calls ShowGroup, so this selection is what replaces the rows of the
  // previous table.
  tabsPanel->TrySelectFirstTab();
}

void RecipesPanel::ShowGroup(const IRecipeGroup& group) {
  // Go back to the top, or the new group would open at the scroll position of the last one.
  scroll->ShowStart();
  recipesUI.Show(group.Elements(),
                 [](RecipeUI& row, const auto& recipe) { row.SetTranslation(*recipe); });
}

}  // namespace game
