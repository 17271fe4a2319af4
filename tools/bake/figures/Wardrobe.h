#pragma once

#include <map>
#include <string>

#include "tools/bake/Recipe.h"
#include "tools/bake/figures/PixelArt.h"

namespace bake {

// Loads the pictures of one figure from the art library "wesnoth", in the figure's colors and
// without shadows.
class Wardrobe {
 public:
  // Reads the fields folder, team, dyes, translucent, solid and near of the figure's row, and those
  // of Recolour.h.
  Wardrobe(const nlohmann::ordered_json& figure, Sources& sources);

  // Returns a picture in its original size. `name` is that of a file in the figure's folder,
  // without extension.
  Picture Pixels(const std::string& name) const;
  Picture Pixels(const std::string& name, const Dyes& otherDyes) const;
  // Returns a magnified picture, which is made only once. With bodyOnly, everything that isn't
  // connected to the body is left out, such as a weapon on the ground.
  const Picture& Painted(const std::string& name, bool bodyOnly = false);

  const Dyes& OwnDyes() const { return dyes; }

 private:
  const nlohmann::ordered_json& figure;
  Sources& sources;
  Dyes dyes;
  std::map<std::pair<std::string, bool>, Picture> painted;
};

// Reads pairs of an old and a new color: {"#110b0b": "#0b0b16", …}.
std::vector<std::pair<Pixel, Pixel>> ReadDyes(const nlohmann::ordered_json& data);

}  // namespace bake
