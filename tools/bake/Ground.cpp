#include "tools/bake/Ground.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "tools/bake/Drawing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

constexpr int cell = 64;

// How far the surface lies below the cell's upper edge at its left and right end, in pixels. The
// rows of earth_ROW_COLUMN and top_ROW_COLUMN stand in this order.
struct Shape {
  float left = 0, right = 0;
  bool roundLeft = false, roundRight = false;
};
constexpr std::array<Shape, 10> shapes = {{
    {0, 0},               // full, or flat on top
    {0, 0, true, false},  // outer corner at the left
    {0, 0, false, true},  // … at the right
    {0, 0, true, true},   // … at both ends
    {64, 0},              // 45° up to the right
    {0, 64},              // 45° down
    {64, 32},             // 26° up, lower half
    {32, 0},              // 26° up, upper half
    {0, 32},              // 26° down, upper half
    {32, 64},             // 26° down, lower half
}};

// The texture is 6 × 4 cells.
constexpr int textureColumns = 6, textureRows = 4;
constexpr int turfColumns = 8;

float Surface(const Shape& shape, float x) {
  static constexpr float radius = 22;
  float y = std::lerp(shape.left, shape.right, x / cell);
  auto corner = [&](float fromEnd) {
    if (fromEnd < radius)
      y = std::max(y,
                   radius - std::sqrt(radius * radius - (radius - fromEnd) * (radius - fromEnd)));
  };
  if (shape.roundLeft) corner(x);
  if (shape.roundRight) corner(cell - x);
  return y;
}

Picture ShapeMask(const Shape& shape) {
  static constexpr int samples = 4;
  Picture mask(cell, cell);
  for (int x = 0; x < cell; ++x)
    for (int sample = 0; sample < samples; ++sample) {
      float surface = Surface(shape, float(x) + (float(sample) + 0.5f) / samples);
      for (int y = 0; y < cell; ++y)
        mask.At(x, y).a += std::clamp(float(y) + 1 - surface, 0.f, 1.f) / samples;
    }
  return mask;
}

// The turf over one cell: its columns moved down by the surface, so that blades stay upright, and
// a shade on the earth below. The picture begins one cell above its own.
Picture Turf(const Picture& strip, const Shape& shape, int column) {
  static constexpr int height = 3 * cell, stripSurface = 54, shadeDepth = 46;
  static constexpr Pixel shadeColour = {0.047f, 0.031f, 0.047f, 1};
  static constexpr float shadeStrength = 0.65f;
  Picture shade(cell, height), turf(cell, height);
  for (int x = 0; x < cell; ++x) {
    int surface = cell + int(std::lround(Surface(shape, float(x) + 0.5f)));
    for (int i = 0; i < shadeDepth && surface + i < height; ++i) {
      float strength = shadeStrength * std::pow(1 - float(i) / shadeDepth, 1.2f);
      shade.At(x, surface + i) = {shadeColour.r * strength, shadeColour.g * strength,
                                  shadeColour.b * strength, strength};
    }
    for (int y = 0; y < strip.Height(); ++y) {
      int at = y + surface - stripSurface;
      if (at >= 0 && at < height) turf.At(x, at) = strip.At(column * cell + x, y);
    }
  }
  Draw(shade, turf, 0, 0);
  return shade;
}

// The stones along an open side: the earth goes on beyond the edge, farther where a stone is light,
// and fades inwards. `inside` is how far within the edge a pixel lies.
template <class Distance>
Picture Lining(const Picture& earth, Distance inside) {
  auto lightness = [](const Pixel& p) { return (p.r + p.g + p.b) / 3; };
  double sum = 0, squares = 0;
  for (const Pixel& p : earth.Pixels()) {
    sum += lightness(p);
    squares += lightness(p) * lightness(p);
  }
  double count = double(earth.Pixels().size()), mean = sum / count;
  double spread = std::sqrt(squares / count - mean * mean);

  Picture result = earth;
  for (int y = 0; y < earth.Height(); ++y)
    for (int x = 0; x < earth.Width(); ++x) {
      Pixel& p = result.At(x, y);
      float depth = inside(x, y);
      float stone = std::clamp(float((lightness(p) - mean) / spread), -1.3f, 1.3f);
      float within = depth + 7 + 5 * stone;
      float alpha = std::clamp(within / 1.6f, 0.f, 1.f) * std::clamp((40 - depth) / 26, 0.f, 1.f);
      float light = std::clamp(within / 13, 0.12f, 1.f) * 0.92f * alpha;
      p = {p.r * light, p.g * light, p.b * light, alpha};
    }
  return result;
}

// All parts are drawn at the lower left corner of their cell; what is mirrored, at the lower right.
Sprite Part(const std::string& key, Picture picture, float pivotX, float pivotY) {
  Sprite sprite;
  sprite.key = key;
  sprite.picture = std::move(picture);
  sprite.pivotX = pivotX;
  sprite.pivotY = pivotY;
  sprite.tiles = true;
  return sprite;
}

std::string Numbered(const std::string& key, std::size_t row, int column) {
  return key + "_" + std::to_string(row) + "_" + std::to_string(column);
}

Picture LoadGraded(const Json& data, const char* file, const char* grade, const Json& shared,
                   Sources& sources) {
  Picture picture = Load(sources.Find(data.at(file).get<std::string>()));
  return data.contains(grade) ? Graded(picture, ReadGrade(data[grade], shared)) : picture;
}

}  // namespace

Baked BakeGround(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "texture", "ramp", "turf", "earthGrade", "turfGrade"});
  Json ramp = row.data.at("ramp");
  ramp["size"] = {textureColumns * cell, textureRows * cell};
  Picture earth = Ramped(Load(sources.Find(row.data.at("texture").get<std::string>())), ramp);
  if (row.data.contains("earthGrade"))
    earth = Graded(earth, ReadGrade(row.data["earthGrade"], row.shared));
  Picture turf = LoadGraded(row.data, "turf", "turfGrade", row.shared, sources);

  Baked baked;
  std::string key = "ground/" + row.key + "/";
  for (std::size_t i = 0; i < shapes.size(); ++i) {
    Picture mask = ShapeMask(shapes[i]);
    for (int part = 0; part < textureColumns * textureRows; ++part) {
      int x = part % textureColumns * cell, y = part / textureColumns * cell;
      baked.sprites.push_back(Part(Numbered(key + "earth", i, part),
                                   Masked(Crop(earth, x, y, cell, cell), mask), 0, 0));
    }
    for (int column = 0; column < turfColumns; ++column)
      baked.sprites.push_back(
          Part(Numbered(key + "top", i, column), Turf(turf, shapes[i], column), 0, cell));
  }

  // The left side of a cell, its edge 14 pixels within the picture. Where turf hangs over it, the
  // upper end fades.
  static constexpr int sideEdge = 14, sideFrom = 70;
  Picture side = Lining(Crop(earth, sideFrom, 0, cell, textureRows * cell),
                        [](int x, int) { return float(x - sideEdge); });
  for (int i = 0; i < textureRows; ++i) {
    Picture part = Crop(side, 0, i * cell, cell, cell);
    baked.sprites.push_back(Part(key + "side_" + std::to_string(i), part, sideEdge, 0));
    for (int y = 0; y < cell; ++y)
      for (int x = 0; x < cell; ++x) {
        float share = std::clamp(float(y - 14) / 16, 0.f, 1.f);
        Pixel& p = part.At(x, y);
        p = {p.r * share, p.g * share, p.b * share, p.a * share};
      }
    baked.sprites.push_back(Part(key + "side_top_" + std::to_string(i), part, sideEdge, 0));
  }

  static constexpr int underColumns = 4, underHeight = 80, underEdge = 52, underFrom = 90;
  Picture under = Lining(Crop(earth, 0, underFrom, underColumns * cell, underHeight),
                         [](int, int y) { return float(underEdge - y); });
  for (int i = 0; i < underColumns; ++i)
    baked.sprites.push_back(Part(key + "under_" + std::to_string(i),
                                 Crop(under, i * cell, 0, cell, underHeight), 0,
                                 underHeight - underEdge));
  return baked;
}

Baked BakePlatform(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "boards", "tufts", "grade"});
  static constexpr int columns = 6, boardsSurface = 8, air = 48;
  // Scaled so that the strip loops after the six columns.
  static constexpr float tuftScale = 0.75f;
  static constexpr int tuftSurface = 41;
  Picture boards = LoadGraded(row.data, "boards", "grade", row.shared, sources);
  Picture tufts;
  if (row.data.contains("tufts"))
    tufts = Load(sources.Find(row.data["tufts"].get<std::string>()), tuftScale);

  Baked baked;
  const char* const parts[] = {"left", "middle", "right"};
  for (int part = 0; part < 3; ++part)
    for (int column = 0; column < columns; ++column) {
      Picture picture(cell, air + boards.Height());
      if (tufts.Width() > 0) {
        // No grass on the outermost boards.
        int from = part == 0 ? 10 : 0, to = part == 2 ? cell - 10 : cell;
        Draw(picture, Crop(tufts, column * cell + from, 0, to - from, tuftSurface + 6), from,
             air + boardsSurface - tuftSurface);
      }
      Draw(picture, Crop(boards, part * cell, 0, cell, boards.Height()), 0, air);
      // The boards' surface is the cell's upper edge.
      baked.sprites.push_back(Part(row.key + "_" + parts[part] + "_" + std::to_string(column),
                                   picture, 0, float(boards.Height() - boardsSurface - cell)));
    }
  return baked;
}

}  // namespace bake
