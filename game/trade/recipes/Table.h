// The recipes that an NPC offers. They are divided into groups, and each group is a tab of the
// window.
#pragma once

#include <string>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "game/trade/recipes/RecipeBase.h"

namespace game {

class CharacterClasses;
class Player;

class IRecipeGroup : public engine::Asset {
 public:
  using Recipes = std::vector<engine::Ref<RecipeBase>>;

  // The localization key of the group's name.
  const std::string& Name() const { return name; }
  virtual Recipes Elements() const = 0;
  virtual bool CanUse(const Player&) const { return true; }

  static void Describe(engine::Description<IRecipeGroup>& d);

 private:
  std::string name;
};

// Offers all recipes of a folder.
class RecipeGroup : public IRecipeGroup {
 public:
  Recipes Elements() const override { return elements; }

  static void Describe(engine::Description<RecipeGroup>& d);

 private:
  engine::AssetFolder<RecipeBase> elements;
};

// Offers all recipes of a folder, but only to some character classes.
class ClassRecipeGroup : public RecipeGroup {
 public:
  bool CanUse(const Player& player) const override;

  static void Describe(engine::Description<ClassRecipeGroup>& d);

 private:
  engine::Ref<CharacterClasses> requiredClasses;
};

class Table : public engine::Asset {
 public:
  using Groups = std::vector<engine::Ref<IRecipeGroup>>;

  // The groups that the player's class can use.
  Groups GetGroups(const Player& player) const;

  static void Describe(engine::Description<Table>& d);

 private:
  Groups groups;
};

}  // namespace game
