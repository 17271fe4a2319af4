#include "tools/bake/Ground.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "tools/bake/Drawing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

constexpr int cell = 64;

// The shape of a ground cell. `left` and `right` say how far its surface lies below the cell's
// upper edge at either end, in pixels. In the sprite keys earth_ROW_COLUMN and top_ROW_COLUMN, ROW
// is the index in this list.
struct Shape {
  float left = 0, right = 0;
  bool roundLeft = false, roundRight = false;
};
constexpr std::array<Shape, 10> shapes = {{
    {0, 0},               // full, or flat on top
    {0, 0, true, false},  // outer corner at the left end
    {0, 0, false, true},  // outer corner at the right end
    {0, 0, true, true},   // outer corners at both ends
    {64, 0},              // slope of 45°, up to the right
    {0, 64},              // slope of 45°, down to the right
    {64, 32},             // slope of 26°, up to the right, lower half
    {32, 0},              // slope of 26°, up to the right, upper half
    {0, 32},              // slope of 26°, down to the right, upper half
    {32, 64},             // slope of 26°, down to the right, lower half
}};

// The texture of the earth covers 6 × 4 cells.
constexpr int textureColumns = 6, textureRows = 4;
constexpr int turfColumns = 8;
constexpr float cornerRadius = 22;

float Surface(const Shape& shape, float x) {
  float y = std::lerp(shape.left, shape.right, x / cell);
  auto corner = [&](float fromEnd) {
    if (fromEnd >= cornerRadius) return;
    float across = cornerRadius - fromEnd;
    y = std::max(y, cornerRadius - std::sqrt(cornerRadius * cornerRadius - across * across));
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

// Draws the turf of one cell, and the shade that it throws on the earth. On slopes the turf is
// sheared: each column of pixels moves down to the surface, so that blades of grass stay upright.
// The upper edge of the picture is one cell above that of the ground cell.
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

// Draws the uneven edges of the earth where it meets the air. Outside of a cell, the earth's
// texture goes on for a few pixels and gets darker. Its light stones reach out farther than the
// dark gaps between them. Inside of a cell, only a shade is drawn, which the game puts over the
// earth.
class EarthRim {
 public:
  static constexpr int reach = 14;

  explicit EarthRim(const Picture& earthTexture)
      : earth(earthTexture), smooth(Blurred(earthTexture, 3)) {
    double sum = 0, squares = 0;
    for (const Pixel& p : smooth.Pixels()) {
      sum += Lightness(p);
      squares += Lightness(p) * Lightness(p);
    }
    auto count = double(smooth.Pixels().size());
    mean = float(sum / count);
    spread = float(std::sqrt(squares / count - mean * mean));
  }

  // Draws a rectangle along the edge of a cell. x and y are relative to the cell's upper left
  // corner. `inside` returns how deep a point lies within the earth, or a negative number in the
  // air.
  template <class Distance>
  Picture Draw(int part, int x, int y, int width, int height, Distance inside) const {
    int left = part % textureColumns * cell + x, top = part / textureColumns * cell + y;
    Picture rim(width, height);
    for (int row = 0; row < height; ++row)
      for (int column = 0; column < width; ++column) {
        int fromX = (left + column + earth.Width()) % earth.Width();
        int fromY = (top + row + earth.Height()) % earth.Height();
        const Pixel& stone = earth.At(fromX, fromY);
        float depth = inside(float(x + column) + 0.5f, float(y + row) + 0.5f);
        float size = std::clamp((Lightness(smooth.At(fromX, fromY)) - mean) / spread, -1.3f, 1.3f);
        float within = depth + 7 + 5 * size;
        float light = std::clamp(within / 13, 0.12f, 1.f),
              seen = std::clamp(within / 1.6f, 0.f, 1.f);
        if (depth < 0)
          rim.At(column, row) = {stone.r * light * seen, stone.g * light * seen,
                                 stone.b * light * seen, seen};
        else
          rim.At(column, row) = {0, 0, 0, 1 - light};
      }
    return rim;
  }

 private:
  static float Lightness(const Pixel& p) { return (p.r + p.g + p.b) / 3; }

  const Picture& earth;
  Picture smooth;  // the blurred earth: shows whole stones, without their grain
  float mean, spread;
};

// Makes a sprite of the ground. The pivot is relative to the lower left corner of the picture. The
// game puts it on the lower left corner of a cell, or on the lower right one if the sprite is
// mirrored.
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

// Adds the sprites that are drawn along the open sides of cells.
void AddEdges(Baked& baked, const std::string& key, const Picture& earth) {
  EarthRim rim(earth);
  for (int part = 0; part < textureColumns * textureRows; ++part) {
    auto add = [&](const char* name, int x, int y, int width, int height, auto inside) {
      baked.sprites.push_back(Part(key + name + "_" + std::to_string(part),
                                   rim.Draw(part, x, y, width, height, inside), float(-x),
                                   float(y + height - cell)));
    };
    constexpr int reach = EarthRim::reach, right = cell - reach;
    auto fromLeft = [](float x, float) { return x; };
    auto fromRight = [](float x, float) { return cell - x; };
    auto belowTurf = [](float fromEnd, float y) {
      if (fromEnd >= cornerRadius || y >= cornerRadius) return fromEnd;
      return cornerRadius - std::hypot(cornerRadius - fromEnd, cornerRadius - y);
    };
    add("left", -reach, 0, 2 * reach, cell, fromLeft);
    add("right", right, 0, 2 * reach, cell, fromRight);
    add("left_top", -reach, 0, 2 * reach, cell, belowTurf);
    add("right_top", right, 0, 2 * reach, cell,
        [&](float x, float y) { return belowTurf(cell - x, y); });
    add("under", 0, right, cell, 2 * reach, [](float, float y) { return cell - y; });
    add("corner_left", -reach, cell, reach, reach,
        [](float x, float y) { return -std::hypot(x, y - cell); });
    add("corner_right", cell, cell, reach, reach,
        [](float x, float y) { return -std::hypot(x - cell, y - cell); });
  }
}

Picture LoadGraded(const Json& data, const char* file, const char* grade, const Json& shared,
                   Sources& sources) {
  Picture picture = Load(sources.Find(data.at(file).get<std::string>()));
  return data.contains(grade) ? Graded(picture, ReadGrade(data[grade], shared)) : picture;
}

}  // namespace

Baked BakeGround(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "texture", "ramp", "turf", "turfEnd", "earthGrade", "turfGrade"});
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

  Picture end = LoadGraded(row.data, "turfEnd", "turfGrade", row.shared, sources);
  baked.sprites.push_back(
      Part(key + "top_end", end, float(end.Width()) / 2, float(end.Height()) - 2 * cell));

  AddEdges(baked, key, earth);
  return baked;
}

Baked BakePlatform(const Row& row, Sources& sources) {
  AllowOnly(row.data, {"atlas", "boards", "tufts", "grade"});
  static constexpr int columns = 6, boardsSurface = 8, air = 48;
  // At this scale, the strip of grass repeats itself after six columns.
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
        // Put no grass on the outermost boards.
        int from = part == 0 ? 10 : 0, to = part == 2 ? cell - 10 : cell;
        Draw(picture, Crop(tufts, column * cell + from, 0, to - from, tuftSurface + 6), from,
             air + boardsSurface - tuftSurface);
      }
      Draw(picture, Crop(boards, part * cell, 0, cell, boards.Height()), 0, air);
      // Place the pivot so that the surface of the boards is at the cell's upper edge.
      baked.sprites.push_back(Part(row.key + "_" + parts[part] + "_" + std::to_string(column),
                                   picture, 0, float(boards.Height() - boardsSurface - cell)));
    }
  return baked;
}

}  // namespace bake
