/*
 * Runs the workbench on which the player picks a recipe, places its ingredients and crafts the
 * result. Open clears the old recipe and shows the list; Select hands the choice to SetRecipe,
 * which sets up the ingredient holders and refreshes the screen. Show then displays the result and
 * price, and TryWork crafts and takes the payment. selectedRecipe links these steps: Show and
 * TryWork use it without a null check, so they need a selected recipe.
 */
#include "game/trade/benches/CraftingUI.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ChangeLines.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/items/screens/PriceLine.h"
#include "game/trade/benches/IngredientHolder.h"
#include "game/trade/benches/RecipesPanel.h"
#include "game/trade/recipes/Table.h"

namespace game {

ENGINE_CLASS(CraftingUI);

void CraftingUI::Describe(engine::Description<CraftingUI>& d) {
  d.Base<Workbench>()
      .Needed("recipesPanel", &CraftingUI::recipesPanel)
      .Needed("ingredientHolders", &CraftingUI::ingredientHolders)
      .Needed("itemTranslation", &CraftingUI::itemTranslation)
      .Needed("craftedItemHolder", &CraftingUI::craftedItemHolder)
      .Method("OpenRecipesPanel", &CraftingUI::OpenRecipesPanel);
}

void CraftingUI::Awake() {
  Workbench::Awake();
  // Refuses whatever is offered, since this slot is for results. Only the reason differs,
  // depending on whether a recipe is selected.
  craftedItemHolder->AddLimitation([this](const Item&, std::string& whyFalse) {
    whyFalse = Localize(selectedRecipe ? "CannotBePlacedInThisSlot" : "FirstTheRecipe");
    return false;
  });
  craftedItemHolder->ItemChangedEvent.Add(this, &CraftingUI::UpdateUI);
  craftedItemHolder->TappedEmptyEvent.Add(this, &CraftingUI::DescribeResult);
  recipesPanel->Initialize([this](const RecipeBase& recipe) { Select(recipe); });
}

void CraftingUI::Open(const Table& table) {
  // Drops the recipe chosen at the last visit, which may not belong to this table.
  SetRecipe(nullptr);
  recipesPanel->SetTranslation(table, *Player::Current());
  OpenRecipesPanel();
}

void CraftingUI::OpenRecipesPanel() { recipesPanel->Open(); }

void CraftingUI::Select(const RecipeBase& recipe) {
  recipesPanel->Close();
  // Picking the same recipe again just closes the list and leaves the holders as they are.
  if (selectedRecipe != &recipe) SetRecipe(&recipe);
}

void CraftingUI::SetRecipe(const RecipeBase* recipe) {
  FinishAnimation();
  selectedRecipe = recipe;
  // Without a recipe the list is empty, so the loop below clears and hides each holder.
  const auto ingredients = recipe ? recipe->GetIngredients() : RecipeBase::Ingredients();
  for (std::size_t i = 0; i < ingredientHolders.size(); ++i) {
    // With 4 holders and ingredients that require 3 and 0 pieces, only the first holder is shown.
    // An ingredient keeps the holder of its own index, even when one before it is hidden.
    const bool isNeeded = i < ingredients.size() && ingredients[i]->RequiredAmount() > 0;
    ingredientHolders[i]->SetIngredient(isNeeded ? ingredients[i] : nullptr);
    ingredientHolders[i]->Object().SetActive(isNeeded);
  }
  craftedItemHolder->TryUnblockCurrentItem();
  // With a recipe, Show replaces the old text itself.
  if (!recipe) itemTranslation->Clear();
  UpdateUI();
}

void CraftingUI::OnDrop(const engine::PointerEvent& event) {
  if (selectedRecipe) return Workbench::OnDrop(event);
  // Tell the player to select a recipe first, but only if an item was dropped here. Scrolling the
  // list of recipes can end in a drop event on this panel, too.
  if (DraggedItem(event)) AskForRecipe();
}

void CraftingUI::DescribeResult() {
  if (!selectedRecipe) return AskForRecipe();
  InspectableItemWindow::Inspect(selectedRecipe->Result());
}

void CraftingUI::AskForRecipe() {
  GlobalEvents::CallWarning(Localize("FirstTheRecipe"), {1, 1, 1});
}

bool CraftingUI::Takes(const Item& item, std::string& whyFalse) const {
  // Refuse locked items: the player wants to keep them, and crafting would use them up.
  if (item.Locked()) whyFalse = Localize("ItemIsLocked");
  return !item.Locked();
}

// Has one entry for each holder, hidden ones included, so that an entry's index is also that of
// its ingredient.
RecipeBase::Placed CraftingUI::Placed() const {
  RecipeBase::Placed placed;
  for (const auto& holder : ingredientHolders) placed.push_back(holder->Item());
  return placed;
}

void CraftingUI::ShowBag() {
  for (const auto& holder : ingredientHolders) holder->UpdateVisuals();
}

void CraftingUI::Show() {
  ShowBag();
  // Show the crafted item if there is one, and the preview of the recipe's result otherwise.
  const auto crafted = craftedItemHolder->Item();
  std::shared_ptr<const IItemTranslatable> result = crafted;
  if (!crafted) result = selectedRecipe->Result();
  // The preview gives way as soon as a crafted item lies in the slot. Name and color below then
  // come from that item.
  itemTranslation->SetTranslation(crafted ? nullptr : result.get());
  View().nameText->SetText(crafted ? crafted->LocalizedName() : selectedRecipe->LocalizedName());
  View().nameText->SetColor(result->GetTranslationData().RarityColor);
  // Results without a level get no level line.
  if (auto* levelled = dynamic_cast<const IHasLevel*>(result.get())) {
    View().changeLine->Show(Localize("Lvl") + " " + std::to_string(levelled->Lvl()));
  }
  View().priceLine->AddText(selectedRecipe->Price().ToString());
  // Depends on the placed items; the wallet is not passed here. So the button can be pressed
  // without enough money, and TryWork then tells the player why nothing happens.
  View().workButton->SetInteractable(selectedRecipe->IsAvailable(Placed()));
}

Workbench::Result CraftingUI::TryWork() {
  ItemContainer& bag = PlayerItems::Of(*Player::Current()).Inventory();
  // Must come before TryCraft, which would use up the ingredients even if the player couldn't pay.
  if (!bag.Wallet().CanAfford(selectedRecipe->Price())) {
    GlobalEvents::CallWarning(Localize("NoMoney"));
    return Result::Refused;
  }
  const auto crafted = selectedRecipe->TryCraft(Placed(), bag);
  if (!crafted) return Result::Refused;
  // Paid only after the crafting succeeded, so a refused attempt costs nothing.
  bag.Wallet().TryPay(selectedRecipe->Price());
  craftedItemHolder->SetItem(crafted);
  itemTranslation->Clear();
  // The holders have to be drawn again, because crafting changed what is left of the ingredients.
  ShowBag();
  return Result::Succeeded;
}

}  // namespace game
