#pragma once

#include <string>

#include "tools/bake/Recipe.h"

namespace bake {

struct KnownRecipe {
  Recipe bake;
  // Where it is written, below tools/bake/. A change there, or in what that file includes, bakes
  // its rows again.
  std::string file;
  // Its rows take long and therefore begin first, or one core would work on at the end alone.
  bool slow = false;
};

// By the name that tables use. Throws an error that lists the names when there is none.
const KnownRecipe& FindRecipe(const std::string& name);

}  // namespace bake
