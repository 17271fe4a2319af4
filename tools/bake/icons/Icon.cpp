#include "tools/bake/icons/Icon.h"

#include <algorithm>
#include <cmath>

#include "tools/bake/Magnify.h"
#include "tools/bake/Recolour.h"
#include "tools/bake/figures/PixelArt.h"
#include "tools/bake/figures/Placing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

constexpr int side = 100;
// The size of painted icons in the art library "wesnoth", and the width of their frame.
constexpr int paintedSide = 60, paintedFrame = 5;
constexpr float leastSeen = 25.f / 255;

struct Layer {
  Picture picture;  // has the size of the whole icon
  bool painted = false;
};

// Whether this is a painted icon of the art library: such an icon has the right size, and an opaque
// pixel in the middle of each side. The corners don't count, because they may be rounded.
bool IsPainted(const Picture& picture) {
  constexpr int middle = paintedSide / 2, inFrame = 2, across = paintedSide - 1 - inFrame;
  return picture.Width() == paintedSide && picture.Height() == paintedSide &&
         picture.At(middle, inFrame).a == 1 && picture.At(middle, across).a == 1 &&
         picture.At(inFrame, middle).a == 1 && picture.At(across, middle).a == 1;
}

Picture Trimmed(const Picture& picture) {
  Bounds part = Visible(picture, leastSeen);
  return Crop(picture, part.left, part.top, part.right - part.left, part.bottom - part.top);
}

Picture Cut(const Picture& picture, const Json& data, bool painted) {
  Bounds part = Visible(picture, leastSeen);
  if (painted)
    part = {paintedFrame, paintedFrame, paintedSide - paintedFrame, paintedSide - paintedFrame};
  if (data.contains("crop"))
    part = {data["crop"].at(0), data["crop"].at(1), data["crop"].at(2), data["crop"].at(3)};
  return Crop(picture, part.left, part.top, part.right - part.left, part.bottom - part.top);
}

Picture UpsideDown(const Picture& picture) {
  Picture result = picture;
  for (int y = 0; y < picture.Height(); ++y)
    std::copy_n(&picture.At(0, y), picture.Width(), &result.At(0, picture.Height() - 1 - y));
  return result;
}

// Changes the size of a picture. Doubled keeps the edges of a magnified picture sharp, but loses
// some fine detail. So the sharp picture is mixed with a softly scaled one. `clearness` is the
// share of the sharp picture.
Picture Sized(const Picture& picture, int width, int height, float clearness) {
  constexpr float clearFrom = 1.2f;
  float factor = float(width) / float(picture.Width());
  Picture soft = Scaled(picture, width, height);
  if (factor <= clearFrom) return soft;
  Picture clear = Doubled(picture);
  if (factor > 2) clear = Doubled(clear);
  clear = Scaled(clear, width, height);
  Picture result(width, height);
  for (std::size_t i = 0; i < result.Pixels().size(); ++i) {
    const Pixel &p = soft.Pixels()[i], &q = clear.Pixels()[i];
    result.Pixels()[i] = {std::lerp(p.r, q.r, clearness), std::lerp(p.g, q.g, clearness),
                          std::lerp(p.b, q.b, clearness), std::lerp(p.a, q.a, clearness)};
  }
  return result;
}

Picture Inside(const std::string& outline) {
  const std::string width = std::to_string(side);
  return DrawingFrom("<svg xmlns='http://www.w3.org/2000/svg' width='" + width + "' height='" +
                     width + "'><path d='" + outline + "'/></svg>");
}

Layer MakeLayer(const Json& data, Sources& sources) {
  Picture picture = Load(sources.Find(data.at("file").get<std::string>()));
  bool painted = IsPainted(picture);
  picture = Recoloured(Cut(picture, data, painted), data);
  auto mirror = data.value("mirror", std::string());
  if (mirror == "x") picture = Mirrored(picture);
  if (mirror == "y") picture = UpsideDown(picture);
  if (data.contains("turn")) picture = Trimmed(Turned(picture, data["turn"]));

  bool fills = painted || data.contains("crop");
  float room = fills ? float(side) : side * 0.92f;
  float factor =
      room / float(std::max(picture.Width(), picture.Height())) * data.value("zoom", 1.f);
  int width = std::max(1, int(std::lround(float(picture.Width()) * factor)));
  int height = std::max(1, int(std::lround(float(picture.Height()) * factor)));
  Layer layer{Picture(side, side), painted};
  Draw(layer.picture, Sized(picture, width, height, painted ? 0.5f : 0.75f), (side - width) / 2,
       (side - height) / 2);
  if (data.contains("outline")) layer.picture = Masked(layer.picture, Inside(data["outline"]));
  return layer;
}

// The strength of a glow: 1 in the middle of the icon, 0 at the corners.
float Glow(int x, int y) {
  float distance = std::hypot(float(x) - side / 2, float(y) - side / 2) / (side * 0.72f);
  return std::pow(std::clamp(1 - distance, 0.f, 1.f), 1.3f);
}

// Draws the background of an icon: black with a faint glow in the middle.
Picture Ground() {
  Picture ground(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      float glow = Glow(x, y);
      ground.At(x, y) = {(8 + 38 * glow) / 255, (8 + 42 * glow) / 255, (11 + 56 * glow) / 255, 1};
    }
  return ground;
}

// Puts a color behind the icon, and a little of it onto the dark parts of the icon.
Picture OnColour(const Picture& icon, const Pixel& colour) {
  constexpr float atCorners = 0.5f, more = 0.8f, onDark = 0.5f;
  Picture result(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      const Pixel& p = icon.At(x, y);
      float light = atCorners + more * Glow(x, y);
      auto mix = [&](float own, float ground) {
        ground = std::min(ground * light, 1.f);
        return std::max(own + ground * (1 - p.a), ground * onDark);
      };
      result.At(x, y) = {mix(p.r, colour.r), mix(p.g, colour.g), mix(p.b, colour.b), 1};
    }
  return result;
}

float Brightest(const Pixel& p) { return std::max({p.r, p.g, p.b}); }

// Lets the icon fade out at its edges, where the picture may have been cut off.
void SoftenEdges(Picture& picture) {
  constexpr float width = 6;
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      int inside = std::min({x, y, side - 1 - x, side - 1 - y});
      float share = std::min(1.f, (float(inside) + 0.5f) / width);
      Pixel& p = picture.At(x, y);
      p = {p.r * share, p.g * share, p.b * share, p.a * share};
    }
}

// Makes black areas transparent if they are connected to the edge. Areas that are nearly black
// become partly transparent.
Picture WithoutBlack(const Picture& picture) {
  constexpr float black = 40.f / 255;
  int width = picture.Width(), height = picture.Height();
  Picture result = picture;
  std::vector<bool> seen(picture.Pixels().size());
  std::vector<std::pair<int, int>> open;
  auto visit = [&](int x, int y) {
    if (x < 0 || y < 0 || x >= width || y >= height || seen[std::size_t(y) * width + x]) return;
    seen[std::size_t(y) * width + x] = true;
    if (Brightest(picture.At(x, y)) < black) open.emplace_back(x, y);
  };
  for (int x = 0; x < width; ++x) visit(x, 0), visit(x, height - 1);
  for (int y = 0; y < height; ++y) visit(0, y), visit(width - 1, y);
  while (!open.empty()) {
    auto [x, y] = open.back();
    open.pop_back();
    Pixel& p = result.At(x, y);
    p.a *= Brightest(p) / black;
    visit(x - 1, y), visit(x + 1, y), visit(x, y - 1), visit(x, y + 1);
  }
  return result;
}

}  // namespace

Baked BakeIcon(const Row& row, Sources& sources) {
  bool free = row.shared.is_object() && row.shared.value("free", false);
  Json layers = row.data.contains("layers") ? row.data["layers"] : Json::array({row.data});
  if (row.data.contains("layers")) AllowOnly(row.data, {"atlas", "layers", "glow"});
  const bool glows = row.data.contains("glow");
  const bool cutOut = free || glows;

  Picture icon;
  for (const Json& data : layers) {
    AllowOnly(data, {"atlas", "file", "crop", "hue", "saturation", "value", "tint", "mirror",
                     "turn", "zoom", "outline", "glow"});
    Layer layer = MakeLayer(data, sources);
    if (cutOut && layer.painted) layer.picture = WithoutBlack(layer.picture);
    if (icon.Width() == 0) {
      icon = cutOut ? Picture(side, side) : Ground();
      Draw(icon, layer.picture, 0, 0);
      continue;
    }
    // Each pixel takes the brighter of both colors.
    for (std::size_t i = 0; i < icon.Pixels().size(); ++i) {
      Pixel& p = icon.Pixels()[i];
      const Pixel& q = layer.picture.Pixels()[i];
      p = {std::max(p.r, q.r), std::max(p.g, q.g), std::max(p.b, q.b), std::max(p.a, q.a)};
    }
  }

  if (free) SoftenEdges(icon);
  if (glows) icon = OnColour(icon, Color(row.data["glow"].get<std::string>()));

  Baked baked;
  Sprite& sprite = baked.sprites.emplace_back();
  sprite.key = "icons/" + row.key;
  sprite.picture = std::move(icon);
  sprite.pivotX = sprite.pivotY = side / 2;
  sprite.trim = false;
  return baked;
}

}  // namespace bake
