#pragma once

#include <map>
#include <string>

#include "tools/bake/Recipe.h"
#include "tools/bake/figures/PixelArt.h"

namespace bake {

// The library's pictures of one figure, in its colours and without their shadows.
class Wardrobe {
 public:
  // Reads folder, team, dyes, translucent, and hue, saturation, value as in Recolour.h.
  Wardrobe(const nlohmann::ordered_json& figure, Sources& sources);

  // Pixels as they are. Names are those of files in the folder, without their ending.
  Picture Pixels(const std::string& name) const;
  Picture Pixels(const std::string& name, const Dyes& otherDyes) const;
  // Magnified; each only once. Without what isn't joined to the body, if asked for.
  const Picture& Painted(const std::string& name, bool bodyOnly = false);

  const Dyes& OwnDyes() const { return dyes; }

 private:
  const nlohmann::ordered_json& figure;
  Sources& sources;
  Dyes dyes;
  std::map<std::pair<std::string, bool>, Picture> painted;
};

// {"#110b0b": "#0b0b16", …}
std::vector<std::pair<Pixel, Pixel>> ReadDyes(const nlohmann::ordered_json& data);

}  // namespace bake
