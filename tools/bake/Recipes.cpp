#include "tools/bake/Recipes.h"

#include <map>
#include <stdexcept>

#include "tools/bake/Sound.h"

namespace bake {

const KnownRecipe& FindRecipe(const std::string& name) {
  static const std::map<std::string, KnownRecipe> recipes = {
      {"font", {BakeFont, "Sound.cpp"}},
      {"sound", {BakeSound, "Sound.cpp"}},
  };
  auto found = recipes.find(name);
  if (found != recipes.end()) return found->second;
  std::string known;
  for (const auto& recipe : recipes) known += " " + recipe.first;
  throw std::runtime_error("no recipe \"" + name + "\"; there are" + known);
}

}  // namespace bake
