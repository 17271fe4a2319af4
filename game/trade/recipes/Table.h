// What somebody who makes things has to offer: recipes in groups, each a tab of the window.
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

  // The key of the text.
  const std::string& Name() const { return name; }
  virtual Recipes Elements() const = 0;
  virtual bool CanUse(const Player&) const { return true; }

  static void Describe(engine::Description<IRecipeGroup>& d);

 private:
  std::string name;
};

// All recipes of a folder.
class RecipeGroup : public IRecipeGroup {
 public:
  Recipes Elements() const override { return elements; }

  static void Describe(engine::Description<RecipeGroup>& d);

 private:
  engine::AssetFolder<RecipeBase> elements;
};

// The same for some classes only.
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

  // Those that the player's class has a use for.
  Groups GetGroups(const Player& player) const;

  static void Describe(engine::Description<Table>& d);

 private:
  Groups groups;
};

}  // namespace game
