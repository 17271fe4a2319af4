/*
 * Connects the recipe names in the art tables with the functions that do the work. A new recipe
 * needs its header above and an entry in the table below, or its rows fail with an error.
 */
#include "tools/bake/Recipes.h"

#include <map>
#include <stdexcept>

#include "tools/bake/Drawing.h"
#include "tools/bake/Ground.h"
#include "tools/bake/Letters.h"
#include "tools/bake/Patterns.h"
#include "tools/bake/Place.h"
#include "tools/bake/Sound.h"
#include "tools/bake/Tree.h"
#include "tools/bake/effects/Effect.h"
#include "tools/bake/figures/Figure.h"
#include "tools/bake/icons/Icon.h"
#include "tools/bake/icons/Sign.h"

namespace bake {

const KnownRecipe& FindRecipe(const std::string& name) {
  // The table is built during the first call, which is safe with several threads, and it lives
  // until the program ends, so callers can keep the returned reference. Entries without a third
  // value aren't slow: "music" and "sound" share a function and differ only in this.
  static const std::map<std::string, KnownRecipe> recipes = {
      {"drawing", {BakeDrawing, "Drawing.cpp"}},
      {"effect", {BakeEffect, "effects/Effect.cpp"}},
      {"figure", {BakeFigure, "figures/Figure.cpp", true}},
      {"flicker", {BakeFlicker, "Drawing.cpp"}},
      {"font", {BakeFont, "Sound.cpp"}},
      {"ground", {BakeGround, "Ground.cpp"}},
      {"icon", {BakeIcon, "icons/Icon.cpp"}},
      {"letters", {BakeLetters, "Letters.cpp"}},
      {"light", {BakeLight, "Place.cpp"}},
      {"multiplied", {BakeFromPattern, "Patterns.cpp"}},
      {"music", {BakeSound, "Sound.cpp", true}},
      {"place", {BakePlace, "Place.cpp"}},
      {"platform", {BakePlatform, "Ground.cpp"}},
      {"sign", {BakeSign, "icons/Sign.cpp"}},
      {"sound", {BakeSound, "Sound.cpp"}},
      {"tree", {BakeTree, "Tree.cpp"}},
  };
  auto found = recipes.find(name);
  if (found != recipes.end()) return found->second;
  // The map is sorted, so the error lists the names alphabetically.
  std::string known;
  for (const auto& recipe : recipes) known += " " + recipe.first;
  throw std::runtime_error("no recipe \"" + name + "\"; there are" + known);
}

}  // namespace bake
