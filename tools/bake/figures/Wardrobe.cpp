/*
 * Loads a figure's pictures by name and gives them the look that its row asks for. Pixels prepares
 * a picture at the library's size each time it is called, while Painted also magnifies it and
 * keeps the result for later calls.
 */
#include "tools/bake/figures/Wardrobe.h"

#include "tools/bake/Magnify.h"
#include "tools/bake/Recolour.h"

namespace bake {

std::vector<std::pair<Pixel, Pixel>> ReadDyes(const nlohmann::ordered_json& data) {
  std::vector<std::pair<Pixel, Pixel>> dyes;
  for (const auto& [from, to] : data.items())
    dyes.emplace_back(Color(from), Color(to.get<std::string>()));
  return dyes;
}

Wardrobe::Wardrobe(const nlohmann::ordered_json& ownFigure, Sources& ownSources)
    : figure(ownFigure), sources(ownSources) {
  if (figure.contains("team")) dyes.team = Color(figure["team"].get<std::string>());
  if (figure.contains("dyes")) dyes.exact = ReadDyes(figure["dyes"]);
}

Picture Wardrobe::Pixels(const std::string& name) const { return Pixels(name, dyes); }

Picture Wardrobe::Pixels(const std::string& name, const Dyes& otherDyes) const {
  auto file = "wesnoth:images/units/" + figure.at("folder").get<std::string>() + "/" + name;
  // Dyed looks for the exact colors of the file, so it must run before Recoloured changes them.
  Picture picture = Dyed(Load(sources.Find(file + ".png")), otherDyes);
  if (!figure.value("translucent", false)) picture = WithoutShadow(picture);
  if (figure.value("solid", false)) picture = OnlySolid(picture);
  return Recoloured(picture, figure);
}

const Picture& Wardrobe::Painted(const std::string& name, bool bodyOnly) {
  // bodyOnly is part of the key, because the same picture may be needed both with and without its
  // separate pieces.
  auto [place, isNew] = painted.try_emplace({name, bodyOnly});
  if (isNew) {
    Picture pixels = Pixels(name);
    if (bodyOnly) pixels = LargestPiece(pixels);
    place->second = figure.value("near", false) ? PaintedNear(pixels) : bake::Painted(pixels);
  }
  return place->second;
}

}  // namespace bake
