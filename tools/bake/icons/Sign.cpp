/*
 * Builds one sprite by rendering named SVG fragments from the table's shared part and stacking
 * them on one canvas. The shared defaults are merged with the row first, and the result sets
 * canvas size, color and style. Each shape is then wrapped in an SVG document of its own,
 * rasterized, styled and drawn, so a later name in the list covers earlier ones.
 */
#include "tools/bake/icons/Sign.h"

#include <cmath>
#include <numbers>
#include <sstream>
#include <stdexcept>

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// Makes the upper part of a picture lighter and the lower part darker.
void Light(Picture& picture) {
  constexpr float above = 1.18f, below = 0.74f;
  for (int y = 0; y < picture.Height(); ++y) {
    float light = std::lerp(above, below, float(y) / float(picture.Height()));
    for (int x = 0; x < picture.Width(); ++x) {
      Pixel& p = picture.At(x, y);
      // Colors are premultiplied by alpha, so no channel may exceed it. The cap matters in the
      // upper part, where the factor is above 1: at alpha 0.5, a channel of 0.5 would become 0.59
      // and stays 0.5.
      p = {std::min(p.a, p.r * light), std::min(p.a, p.g * light), std::min(p.a, p.b * light), p.a};
    }
  }
}

// Stamps a dark silhouette of the shape at 16 points of a circle. The copies also cover the
// middle, so the shape itself must be drawn afterwards. With width 2.2, the first offsets round to
// (2, 0), (2, 1) and (2, 2).
void DrawOutline(Picture& picture, const Picture& shape, float width) {
  constexpr int directions = 16;
  Picture dark = Silhouette(shape, Color("#0c090f"));
  for (int i = 0; i < directions; ++i) {
    float angle = 2 * std::numbers::pi_v<float> * float(i) / directions;
    Draw(picture, dark, int(std::lround(width * std::cos(angle))),
         int(std::lround(width * std::sin(angle))));
  }
}

}  // namespace

Baked BakeSign(const Row& row, Sources&) {
  Json data = row.shared.value("defaults", Json::object());
  // The row's fields replace defaults of the same name, and the check below covers both.
  data.update(row.data);
  AllowOnly(data, {"atlas", "shapes", "colour", "plain", "size", "zoom", "stands"});
  bool plain = data.value("plain", false);
  auto colour = data.value("colour", std::string("#ffffff"));
  auto size = data.value("size", std::array{32, 32});
  int zoom = data.value("zoom", 2);

  Picture sign(size[0] * zoom, size[1] * zoom);
  std::istringstream names(data.at("shapes").get<std::string>());
  for (std::string name; names >> name;) {
    if (!row.shared.at("shapes").contains(name))
      throw std::runtime_error("no shape \"" + name +
                               "\"; the shapes stand at the top of this table, in \"shared\"");
    std::ostringstream svg;
    svg << "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" << sign.Width() << "\" height=\""
        << sign.Height() << "\" viewBox=\"0 0 " << size[0] << " " << size[1] << "\"><g fill=\""
        << colour << "\" color=\"" << colour
        << "\" stroke-linecap=\"round\" stroke-linejoin=\"round\">"
        << row.shared["shapes"][name].get<std::string>() << "</g></svg>";
    Picture shape = DrawingFrom(svg.str());
    if (plain) {
      shape = Silhouette(shape, Color(colour));
    } else {
      // The outline is measured in units of the drawing, so it grows with zoom: 2.2 pixels at zoom
      // 2.
      constexpr float outline = 1.1f;
      Light(shape);
      DrawOutline(sign, shape, outline * float(zoom));
    }
    Draw(sign, shape, 0, 0);
  }

  Baked baked;
  Sprite& sprite = baked.sprites.emplace_back();
  sprite.key = row.key;
  // The size must be read before the picture is moved away below. "stands" is in pixels of the
  // sign and isn't multiplied by zoom.
  sprite.pivotX = float(sign.Width()) / 2;
  sprite.pivotY = data.value("stands", float(sign.Height()) / 2);
  sprite.picture = std::move(sign);
  sprite.trim = false;
  return baked;
}

}  // namespace bake
