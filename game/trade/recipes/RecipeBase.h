#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "game/items/money/Currencies.h"
#include "game/trade/recipes/Ingredients.h"

namespace game {

class ItemContainer;

// A recipe that makes one item from others. The player puts them into the slots of a workbench, one
// slot for each ingredient. TryCraft doesn't take the price: that is up to the caller.
class RecipeBase : public engine::Asset {
 public:
  using Ingredients = std::vector<std::shared_ptr<const IIngredient>>;
  // The items in the slots, in the order of the ingredients. Null for an empty slot.
  using Placed = std::vector<std::shared_ptr<ItemInstance>>;

  // The current ingredients: the amounts of some recipes depend on the player's level.
  virtual Ingredients GetIngredients() const = 0;
  // A preview of the result. For random results it shows only what is known before crafting.
  virtual std::shared_ptr<const IItemTranslatable> Result() const = 0;
  virtual std::string LocalizedName() const;
  virtual game::Price Price() const = 0;
  virtual bool IsAvailable(const Placed& placed) const;
  // Whether the bag has all ingredients. Locked items don't count, because they can't be used up.
  virtual bool HasIngredients(const ItemContainer& bag) const;

  // Uses up the ingredients, and puts the result into the container. Gems and cards that were
  // inserted in the ingredients go back into the container. Returns null and uses nothing up if an
  // ingredient is missing or the container refuses the result.
  std::shared_ptr<ItemInstance> TryCraft(const Placed& placed, ItemContainer& container) const;

  static void Describe(engine::Description<RecipeBase>&) {}

 protected:
  // Returns null if the item can't be made.
  virtual std::shared_ptr<ItemInstance> Make(const Placed& placed) const = 0;
  // Called after the result was put into the container, but before the ingredients are used up.
  virtual void OnMade(ItemInstance&, const Placed&) const {}
};

}  // namespace game
