#include "tools/bake/Letters.h"

#include <algorithm>
#include <stdexcept>

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// The height of a capital letter, as a fraction of the font's size.
constexpr float capitalHeight = 0.72f;
// How far the pivot lies to the right of the character's left edge, as a fraction of the font's
// size. When the game centers a text of these sprites, it counts only half of the first character.
// This shift makes up for that.
constexpr float pivotFromLeft = 0.16f;

std::string Escaped(char character) {
  switch (character) {
    case '&':
      return "&amp;";
    case '<':
      return "&lt;";
    default:
      return {character};
  }
}

Picture DrawLetter(char character, const Json& data) {
  float size = data.at("size"), rim = data.at("rim");
  std::string side = std::to_string(int(2 * size));
  std::string outline = std::to_string(2 * rim);
  std::string place = "x=\"" + std::to_string(size / 2) + "\" y=\"" + std::to_string(size * 1.5f) +
                      "\">" + Escaped(character) + "</text>";
  return DrawingFrom("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + side + "\" height=\"" +
                     side + "\"><g font-family=\"" + data.at("font").get<std::string>() +
                     "\" font-weight=\"" + std::to_string(data.at("weight").get<int>()) +
                     "\" font-size=\"" + std::to_string(size) +
                     "\" stroke-linejoin=\"round\"><text fill=\"#0c090f\" stroke=\"#0c090f\" "
                     "stroke-width=\"" +
                     outline + "\" " + place + "<text fill=\"#fff\" " + place + "</g></svg>");
}

int LeftEdge(const Picture& picture) {
  for (int x = 0; x < picture.Width(); ++x)
    for (int y = 0; y < picture.Height(); ++y)
      if (picture.At(x, y).a > 0) return x;
  throw std::runtime_error("the font lacks a character");
}

}  // namespace

Baked BakeLetters(const Row& row, Sources&) {
  AllowOnly(row.data,
            {"atlas", "characters", "font", "weight", "size", "rim", "space", "pixelsPerUnit"});
  float size = row.data.at("size");
  Baked baked;
  auto add = [&](std::string name, Picture picture, float left) {
    Sprite& sprite = baked.sprites.emplace_back();
    sprite.key = row.key + "/" + name;
    sprite.picture = std::move(picture);
    sprite.pivotX = left + size * pivotFromLeft;
    sprite.pivotY = size * (0.5f + capitalHeight / 2);
    sprite.pixelsPerUnit = row.data.value("pixelsPerUnit", 4.f);
  };
  for (char character : row.data.at("characters").get<std::string>()) {
    Picture picture = DrawLetter(character, row.data);
    auto left = float(LeftEdge(picture));
    add({character}, std::move(picture), left);
  }
  add("space", Picture(row.data.at("space"), 4), 0);
  baked.sprites.back().trim = false;
  return baked;
}

}  // namespace bake
