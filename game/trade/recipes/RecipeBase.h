#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "game/items/money/Currencies.h"
#include "game/trade/recipes/Ingredients.h"

namespace game {

class ItemContainer;

// Makes one item of others that the player has put into its slots, one for each ingredient. Whoever
// asks for it takes the price.
class RecipeBase : public engine::Asset {
 public:
  using Ingredients = std::vector<std::shared_ptr<const IIngredient>>;
  // By slot, with nothing for an empty one.
  using Placed = std::vector<std::shared_ptr<ItemInstance>>;

  // As they are now: some grow with the player.
  virtual Ingredients GetIngredients() const = 0;
  // What one can know of the result before.
  virtual std::shared_ptr<const IItemTranslatable> Result() const = 0;
  virtual std::string LocalizedName() const;
  virtual game::Price Price() const = 0;
  virtual bool IsAvailable(const Placed& placed) const;
  // Whether all that belongs into the slots lies in there, free to be used up.
  virtual bool HasIngredients(const ItemContainer& bag) const;

  // Null, and nothing used up, when something is missing or the container refuses the result. Gems
  // and cards of a piece that is used up go back into the container.
  std::shared_ptr<ItemInstance> TryCraft(const Placed& placed, ItemContainer& container) const;

  static void Describe(engine::Description<RecipeBase>&) {}

 protected:
  // Null when it can't be made.
  virtual std::shared_ptr<ItemInstance> Make(const Placed& placed) const = 0;
  // It lies in the container; the ingredients are still there.
  virtual void OnMade(ItemInstance&, const Placed&) const {}
};

}  // namespace game
