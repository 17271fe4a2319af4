/*
 * Turns rows of the art tables into backdrops and into soft white pictures for lights. BakePlace
 * goes through the layers of a row in order and converts their pixel positions into world units,
 * while PictureLayer also adds a sprite for each picture. The converted row is then written twice:
 * as plain data, and wrapped by Backdrop into an object template. BakeLight is independent of
 * this: it picks a shape by name and fills a single sprite with it.
 */
#include "tools/bake/Place.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <stdexcept>

#include "tools/bake/Drawing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// Four pixels make one world unit, so the screen of 1280 × 720 pixels is 320 × 180 units large.
constexpr float bakedPixels = 4, placeWidth = 1280, placeHeight = 720;
// When the camera moves, distant layers move slowly. Layers that are slower than distantSpeed are
// so far away, in haze, that nobody sees small things in them. So their pictures are made smaller,
// by the factor distantScale.
constexpr float distantSpeed = 0.31f, distantScale = 0.67f;

// Convert a position in pixels from the upper left of the screen into world units from its middle,
// to the right and upwards.
float UnitsAcross(float x) { return (x - placeWidth / 2) / bakedPixels; }
// The sign turns around, because pixels count downwards and units upwards. The ground at y = 512
// gets (360 - 512) / 4 = -38.
float UnitsUp(float y) { return (placeHeight / 2 - y) / bakedPixels; }

// Two hexadecimal digits for a value from 0 to 1. Values outside are clamped first, because they
// would lead to a wrong index into the digits. For example, 0.45 becomes int(115.25) = 115, which
// is "73".
std::string HexByte(float value) {
  static constexpr char digits[] = "0123456789abcdef";
  int byte = int(std::clamp(value, 0.f, 1.f) * 255 + 0.5f);
  return {digits[byte / 16], digits[byte % 16]};
}

std::string HexColour(Pixel p) { return "#" + HexByte(p.r) + HexByte(p.g) + HexByte(p.b); }

// The average color of the lowest row of pixels. Empty if any of them is transparent.
std::optional<Pixel> Floor(const Picture& picture) {
  Pixel sum;
  for (int x = 0; x < picture.Width(); ++x) {
    const Pixel& p = picture.At(x, picture.Height() - 1);
    // A single pixel below this limit is enough to give up, since one color can't continue an edge
    // that has gaps.
    if (p.a < 0.95f) return std::nullopt;
    sum = {sum.r + p.r, sum.g + p.g, sum.b + p.b, 1};
  }
  auto count = float(picture.Width());
  return Pixel{sum.r / count, sum.g / count, sum.b / count, 1};
}

Json PictureLayer(const std::string& place, const Json& layer, const Json& shared, Sources& sources,
                  Baked& baked) {
  AllowOnly(layer, {"name", "picture", "at", "speed", "repeat", "every"});
  // This reference is valid only as long as no other sprite is added to the list.
  Sprite& sprite = baked.sprites.emplace_back();
  sprite.key = "place/" + place + "/" + layer.at("name").get<std::string>();
  sprite.picture = MakePicture(layer.at("picture"), shared, sources);
  sprite.trim = false;
  // Copies at a distance of "every" don't touch each other, so their edges need no protection
  // against seams.
  sprite.tiles = layer.contains("repeat") && !layer.contains("every");

  float x = layer.at("at").at(0), y = layer.at("at").at(1);
  // The sprite's pivot stays at its lower left corner, so the position must be that of the lower
  // edge. A picture at y = 262 with a height of 250 ends at 512, which is -38 units. This needs
  // the height before the picture is made smaller below.
  auto height = float(sprite.picture.Height());
  Json result = {{"sprite", sprite.key},
                 {"at", {UnitsAcross(x), UnitsUp(y + height)}},
                 {"speed", layer.at("speed")}};
  if (layer.contains("repeat")) result["repeat"] = layer["repeat"];
  if (layer.contains("every")) result["every"] = layer["every"].get<float>() / bakedPixels;
  if (std::optional<Pixel> floor = Floor(sprite.picture)) result["below"] = HexColour(*floor);
  if (layer.at("speed") < distantSpeed) {
    auto width = float(sprite.picture.Width());
    sprite.picture = Scaled(sprite.picture, distantScale);
    // Fewer pixels per unit make up for the smaller picture, so it covers the same area as before.
    // If 1000 pixels become 670, this is 4 * 670 / 1000 = 2.68. The real new width is used instead
    // of the factor, so that rounding doesn't change the size.
    sprite.pixelsPerUnit = bakedPixels * float(sprite.picture.Width()) / width;
  }
  return result;
}

Json VeilLayer(const Json& layer) {
  AllowOnly(layer, {"veil", "from", "to", "strength"});
  return {{"veil", layer.at("veil")},
          {"from", UnitsUp(layer.at("from"))},
          {"to", UnitsUp(layer.at("to"))},
          {"strength", layer.at("strength")}};
}

Json LightLayer(const Json& layer) {
  AllowOnly(layer, {"light", "at", "radius", "strength", "speed"});
  // The position is measured from the middle of the screen, but the radius is a mere length and is
  // only divided: 380 pixels are 95 units.
  return {{"light", layer.at("light")},
          {"at", {UnitsAcross(layer.at("at").at(0)), UnitsUp(layer.at("at").at(1))}},
          {"radius", layer.at("radius").get<float>() / bakedPixels},
          {"strength", layer.at("strength")},
          {"speed", layer.at("speed")}};
}

// Returns the object template (JSON) of a location's backdrop, which the game attaches to its
// camera. What all backdrops have in common comes from the template presentation/backdrop.
Json Backdrop(const Json& place) {
  // Expects layers that are already in world units, because they are copied into the template as
  // they are.
  Json children = Json::array();
  auto cover = [&](const char* name, const char* object) {
    if (!place.contains(name)) return;
    // The strength becomes the last two digits of the color, so "colour" must have six digits
    // itself: "#ffffff" with strength 0.45 gives "#ffffff73".
    std::string colour = place[name].at("colour").get<std::string>() +
                         HexByte(place[name].at("strength").get<float>());
    children.push_back({{"name", object}, {"components", {{"ViewCover", {{"color", colour}}}}}});
  };
  cover("shafts", "Shafts");
  cover("vignette", "Vignette");
  if (place.contains("motes")) {
    Json colours = {{"firstColor", place["motes"]}, {"secondColor", place["motes"]}};
    children.push_back({{"name", "Motes"},
                        {"active", true},
                        {"components", {{"ParticleSystem", std::move(colours)}}}});
  }
  return {{"from", "presentation/backdrop"},
          {"components", {{"PlaceBackdrop", {{"layers", place.at("layers")}}}}},
          {"children", std::move(children)}};
}

// All four channels are the same, because colors are multiplied by their opacity.
Pixel White(float strength) { return {strength, strength, strength, strength}; }

Picture Spot(int side, float sharpness) {
  Picture spot(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // Maps the middle of a pixel to the range from -1 to 1. With a side of 4, the results are
      // -0.75, -0.25, 0.25 and 0.75, so the spot is symmetric.
      auto off = [&](int i) { return 2 * (float(i) + 0.5f) / float(side) - 1; };
      float distance = std::hypot(off(x), off(y));
      // The corners are farther away than 1 and would give a negative base, hence the limit. A
      // higher sharpness makes the spot narrower: halfway out, 1 gives 0.5 and 2 gives 0.25.
      spot.At(x, y) = White(std::pow(std::max(0.f, 1 - distance), sharpness));
    }
  return spot;
}

// Slanting sunbeams that get weaker downwards.
Picture Shafts(int width, int height) {
  static constexpr float slope = -0.55f;
  static constexpr int count = 7;
  // The fixed seed gives the same beams in every run. They depend on the order of the calls of
  // between, so another call in the loop would change the beams after it.
  std::minstd_rand random(2);
  auto between = [&](float from, float to) {
    return std::lerp(from, to, float(random() % 1000) / 999);
  };
  Picture shafts(width, height);
  float top = float(width) * 0.98f;
  for (int i = 0; i < count; ++i) {
    float left = top - float(i) * float(width) * between(0.07f, 0.15f);
    float breadth = float(width) * between(0.023f, 0.08f), strength = between(0.2f, 0.5f);
    for (int y = 0; y < height; ++y) {
      float down = float(y) / float(height);
      // Each row shifts the beam 0.55 pixels to the left, and towards the bottom it gets almost
      // 1.9 times as broad.
      float from = left + slope * float(y), to = from + breadth * (1 + 0.9f * down);
      for (int x = std::max(0, int(from)); x < std::min(width, int(to)); ++x) {
        // Where beams overlap, their light adds up, but to no more than full opacity.
        float sum = shafts.At(x, y).a + strength * (1 - down);
        shafts.At(x, y) = White(std::min(1.f, sum));
      }
    }
  }
  return Blurred(shafts, float(width) / 50);
}

// Dark corners: the opacity rises from the middle outwards.
Picture Vignette(int width, int height) {
  Picture vignette(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      float across = 2 * (float(x) + 0.5f) / float(width) - 1;
      float down = 2 * (float(y) + 0.5f) / float(height) - 1;
      float distance = std::hypot(across, down) * 0.85f;
      // Nothing is dark up to a distance of 0.62. The middle of an edge, at about 0.85, gets an
      // opacity of about 0.15, and a corner, at about 1.2, gets about 0.67.
      vignette.At(x, y) = White(std::pow(std::clamp((distance - 0.62f) / 0.75f, 0.f, 1.f), 1.6f));
    }
  return vignette;
}

// The opacity rises from 0 at the top to 1 at the bottom.
Picture Fade(int width, int height) {
  Picture fade(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) fade.At(x, y) = White((float(y) + 0.5f) / float(height));
  return fade;
}

}  // namespace

Baked BakePlace(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "ground", "layers", "shafts", "vignette", "motes"});
  Baked baked;
  Json place = row.data;
  // Only the copy is emptied and filled again, while the loop reads the original row. Don't add
  // members to the copy while this reference is in use, because that can move its values in
  // memory.
  Json& layers = place["layers"] = Json::array();
  for (const Json& layer : row.data.at("layers")) {
    if (layer.contains("picture"))
      layers.push_back(PictureLayer(row.key, layer, row.shared, sources, baked));
    else if (layer.contains("veil"))
      layers.push_back(VeilLayer(layer));
    else if (layer.contains("light"))
      layers.push_back(LightLayer(layer));
    else
      throw std::runtime_error("a layer is a \"picture\", a \"veil\" or a \"light\"");
  }
  // Both files need the finished layers, so they come after the loop.
  baked.files.push_back({"places/" + row.key + ".json", place.dump(1) + "\n"});
  baked.files.push_back({"content/places/" + row.key + ".json", Backdrop(place).dump(1) + "\n"});
  return baked;
}

Baked BakeLight(const Row& row, Sources&) {
  AllowOnly(row.data, {"shape", "size", "sharpness"});
  auto shape = row.data.at("shape").get<std::string>();
  // A spot is square and takes its side from the width alone, but the pivot below uses both
  // numbers.
  int width = row.data.at("size").at(0), height = row.data.at("size").at(1);
  Sprite sprite;
  sprite.key = row.key;
  if (shape == "spot")
    sprite.picture = Spot(width, row.data.at("sharpness"));
  else if (shape == "shafts")
    sprite.picture = Shafts(width, height);
  else if (shape == "vignette")
    sprite.picture = Vignette(width, height);
  else if (shape == "fade")
    sprite.picture = Fade(width, height);
  else if (shape == "white")
    sprite.picture = Picture(width, height, White(1));
  else
    throw std::runtime_error("no light shape \"" + shape + "\"");
  sprite.pivotX = float(width) / 2;
  sprite.pivotY = float(height) / 2;
  sprite.trim = false;
  sprite.tiles = shape != "spot";
  Baked baked;
  baked.sprites.push_back(std::move(sprite));
  return baked;
}

}  // namespace bake
