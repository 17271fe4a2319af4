/*
 * Builds a new joined list at each call by asking the groups in turn.
 */
#include "game/trade/deprecated/RecipesMultiGroup.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(RecipesMultiGroup);

void RecipesMultiGroup::Describe(engine::Description<RecipesMultiGroup>& d) {
  d.Base<IRecipeGroup>().Needed("elements", &RecipesMultiGroup::elements);
}

IRecipeGroup::Recipes RecipesMultiGroup::Elements() const {
  Recipes all;
  for (const auto& group : elements) {
    // Keep this list in a variable, since both iterators must come from the same one.
    const Recipes own = group->Elements();
    all.insert(all.end(), own.begin(), own.end());
  }
  return all;
}

}  // namespace game
