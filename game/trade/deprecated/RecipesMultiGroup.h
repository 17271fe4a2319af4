#pragma once

#include <vector>

#include "game/trade/recipes/Table.h"

namespace game {

// Joins several groups of recipes in their order.
class RecipesMultiGroup : public IRecipeGroup {
 public:
  Recipes Elements() const override;

  static void Describe(engine::Description<RecipesMultiGroup>& d);

 private:
  std::vector<engine::Ref<IRecipeGroup>> elements;
};

}  // namespace game
