/*
 * Registers the recipe groups and the table that holds them, and picks the groups that a player
 * may use. GetGroups asks CanUse of each group, which accepts every player unless a class such as
 * ClassRecipeGroup overrides it with a test of its own.
 */
#include "game/trade/recipes/Table.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/classes/CharacterClass.h"

namespace game {

ENGINE_CLASS(RecipeGroup);
ENGINE_CLASS(ClassRecipeGroup);
ENGINE_CLASS(Table);

void IRecipeGroup::Describe(engine::Description<IRecipeGroup>& d) {
  d.Needed("name", &IRecipeGroup::name).NamesText();
}

void RecipeGroup::Describe(engine::Description<RecipeGroup>& d) {
  d.Base<IRecipeGroup>().Needed("elements", &RecipeGroup::elements);
}

void ClassRecipeGroup::Describe(engine::Description<ClassRecipeGroup>& d) {
  d.Base<RecipeGroup>().Needed("requiredClasses", &ClassRecipeGroup::requiredClasses);
}

bool ClassRecipeGroup::CanUse(const Player& player) const {
  return requiredClasses->Contains(player.Class());
}

void Table::Describe(engine::Description<Table>& d) { d.Needed("groups", &Table::groups); }

Table::Groups Table::GetGroups(const Player& player) const {
  // Filter a copy: the table is an asset, so its own list has to stay complete for later calls.
  Groups usable = groups;
  std::erase_if(usable, [&](const auto& group) { return !group->CanUse(player); });
  return usable;
}

}  // namespace game
