/*
 * Checks the items placed in the slots against a recipe's ingredients, position by position, and
 * carries out the crafting. TryCraft builds the item through Make, stores it, lets OnMade change
 * it and only then uses up the ingredients, so a failed check or a refused result costs nothing.
 */
#include "game/trade/recipes/RecipeBase.h"

#include <algorithm>

#include "game/items/containers/ItemContainer.h"

namespace game {

std::string RecipeBase::LocalizedName() const {
  return dynamic_cast<const IItemInspectable&>(*Result()).GetInspectableData(nullptr).NameText;
}

bool RecipeBase::IsAvailable(const Placed& placed) const {
  const Ingredients ingredients = GetIngredients();
  // Slots beyond the last ingredient are ignored. An empty slot reaches Check as null.
  if (placed.size() < ingredients.size()) return false;
  for (std::size_t i = 0; i < ingredients.size(); ++i) {
    if (!ingredients[i]->Check(placed[i].get())) return false;
  }
  return true;
}

bool RecipeBase::HasIngredients(const ItemContainer& bag) const {
  const auto items = bag.GetItems();
  return std::ranges::all_of(GetIngredients(), [&](const auto& ingredient) {
    return ingredient->RequiredAmount() == 0 || std::ranges::any_of(items, [&](const auto& item) {
             return !item->Locked() &&
                    ingredient->Check(dynamic_cast<const ItemInstance*>(item.get()));
           });
  });
}

std::shared_ptr<ItemInstance> RecipeBase::TryCraft(const Placed& placed,
                                                   ItemContainer& container) const {
  if (!IsAvailable(placed)) return nullptr;
  auto crafted = Make(placed);
  if (!crafted || !container.TryAddItem(crafted)) return nullptr;
  OnMade(*crafted, placed);
  const Ingredients ingredients = GetIngredients();
  for (std::size_t i = 0; i < ingredients.size(); ++i) {
    // An empty slot gets this far only if the Check of its ingredient accepts null.
    if (!placed[i]) continue;
    // Take the inserted gems and cards out first, because Remove may use up the item that holds
    // them.
    container.ForceAddItems(TakeOutAllOf(*placed[i]));
    ingredients[i]->Remove(*placed[i]);
  }
  return crafted;
}

}  // namespace game
