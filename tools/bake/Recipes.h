#pragma once

#include <string>

#include "tools/bake/Recipe.h"

namespace bake {

struct KnownRecipe {
  Recipe bake;
  // The source file of the recipe, relative to tools/bake/. When this file changes, or one that it
  // includes, the art of all rows with this recipe is made again.
  std::string file;
  // Whether a row takes long. Such rows begin first. Otherwise one core might still work on one of
  // them when all others have finished.
  bool slow = false;
};

// Finds a recipe by the name that the art tables use. For an unknown name, throws an error that
// lists all recipes.
const KnownRecipe& FindRecipe(const std::string& name);

}  // namespace bake
