/*
 * Checks that a RecipesMultiGroup strings together the recipes of the groups it lists: it names
 * the same group of one recipe twice, and the expected count of 2 shows that duplicates are kept.
 */
#include "game/trade/deprecated/RecipesMultiGroup.h"
#include "tests/game/items/ItemsTest.h"

namespace game {

struct RecipesMultiGroupTest : ItemsTest {};

TEST_F(RecipesMultiGroupTest, HasTheRecipesOfAllItsGroups) {
  AddContent("test/recipes/dust", R"({'$class': 'Recipe',
      'result': {'itemBase': 'test/dust', 'amount': 1},
      'requiredComponents': [{'itemBase': 'test/arrow', 'amount': 1}]})");
  AddContent("test/groups/one",
             "{'$class': 'RecipeGroup', 'name': 'any', 'elements': 'test/recipes'}");
  AddContent("test/groups/both", R"({'$class': 'RecipesMultiGroup', 'name': 'any',
      'elements': ['test/groups/one', 'test/groups/one']})");
  EXPECT_EQ(assets.Get<RecipesMultiGroup>("test/groups/both")->Elements().size(), 2);
}

}  // namespace game
