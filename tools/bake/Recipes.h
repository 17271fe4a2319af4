#pragma once

#include <string>

#include "tools/bake/Recipe.h"

namespace bake {

struct KnownRecipe {
  Recipe bake;
  // The source file of the recipe, below tools/bake/. A change to this file, or to one that it
  // includes, bakes all rows of the recipe again.
  std::string file;
  // Rows that take long begin first. Otherwise one core might still work at the end while all
  // others have finished.
  bool slow = false;
};

// Finds a recipe by the name that tables use. Throws an error that lists all names if there is
// none.
const KnownRecipe& FindRecipe(const std::string& name);

}  // namespace bake
