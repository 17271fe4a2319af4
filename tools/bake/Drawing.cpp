/*
 * Turns rows of the art tables into sprites: BakeDrawing makes one from a single source file,
 * BakeFlicker makes one per frame and a clip that plays them. Both lay the row over the table's
 * defaults, check its members and call MakeSprite, which lets MakePicture edit the pixels and then
 * adds the pivot, the border and other settings. The edits run in a fixed order, whatever the
 * order of the row's members. Colors are multiplied by the opacity, so no channel may exceed the
 * alpha.
 */
#include "tools/bake/Drawing.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// Puts a mirrored copy to the right of the picture. The outermost columns are then the same, so
// the result, twice as wide, can be repeated sideways without a seam.
Picture Looped(const Picture& picture) {
  Picture result(picture.Width() * 2, picture.Height());
  Draw(result, picture, 0, 0);
  Draw(result, Mirrored(picture), picture.Width(), 0);
  return result;
}

Picture Tiled(const Picture& picture, int width, int height) {
  Picture result(width, height);
  // A picture 40 wide fills a width of 100 with copies at 0, 40 and 80, the last of which reaches
  // past the edge.
  for (int y = 0; y < height; y += picture.Height())
    for (int x = 0; x < width; x += picture.Width()) Draw(result, picture, x, y);
  return result;
}

// Cuts openings with round tops into a wall, and gives their edges some depth: a shade, and a light
// line at the upper left.
Picture WithArches(const Picture& wall, const Json& arches) {
  AllowOnly(arches, {"width", "top", "bottom", "every", "first", "edge"});
  float radius = arches.at("width").get<float>() / 2;
  auto top = arches.at("top").get<float>(), bottom = arches.at("bottom").get<float>();
  int every = arches.at("every"), first = arches.at("first");
  Picture solid(wall.Width(), wall.Height());
  for (int y = 0; y < wall.Height(); ++y)
    for (int x = 0; x < wall.Width(); ++x) {
      // The horizontal distance from the middle of the nearest opening. The nearest opening may
      // begin outside of the picture: the row of openings continues on both sides.
      float across = std::remainder(float(x) + 0.5f - float(first) - radius, float(every));
      float down = float(y) + 0.5f - top;
      // The distance from the opening's edge, negative inside the opening. The round top is a half
      // circle with its center `radius` below `top`; further down, only the distance from the
      // sides counts.
      float outside =
          down < radius ? std::hypot(across, radius - down) - radius : std::abs(across) - radius;
      outside = std::max(outside, down - (bottom - top));
      // A pixel whose center lies right on the edge gets 0.5, which keeps the edges smooth.
      float share = std::clamp(outside + 0.5f, 0.f, 1.f);
      solid.At(x, y) = {share, share, share, share};
    }

  Picture soft = Blurred(solid, arches.at("edge").get<float>() / 2);
  Picture result = wall;
  for (int y = 0; y < wall.Height(); ++y)
    for (int x = 0; x < wall.Width(); ++x) {
      static constexpr std::array<float, 3> gleam = {0.30f, 0.36f, 0.44f};
      // The blurred alpha falls towards an opening, and the shade deepens with it. It is darkest,
      // a factor of 0.45, where that alpha is about 0.55 or less.
      float shade = 1 - 0.55f * std::clamp((1 - soft.At(x, y).a) * 2.2f, 0.f, 1.f);
      float slopeX = (soft.Nearest(x + 1, y).a - soft.Nearest(x - 1, y).a) / 2;
      float slopeY = (soft.Nearest(x, y + 1).a - soft.Nearest(x, y - 1).a) / 2;
      float light = 5 * std::clamp(slopeX * 0.5f - slopeY, 0.f, 1.f);
      Pixel& p = result.At(x, y);
      p = {std::min(1.f, p.r * shade + light * gleam[0]),
           std::min(1.f, p.g * shade + light * gleam[1]),
           std::min(1.f, p.b * shade + light * gleam[2]), 1};
    }
  // The openings are cut with the sharp shape; the blurred one only serves the shading.
  return Masked(result, solid);
}

// Each stop is [height, [red, green, blue]], with heights from 0 for the first row of pixels to 1
// for the last. There must be at least two stops, in ascending order and at different heights, as
// their distance is a divisor. Between stops at 0.5 and 1, the height 0.625 gives a share of 0.25.
void MultiplyByHeight(Picture& picture, const Json& stops) {
  for (int y = 0; y < picture.Height(); ++y) {
    float at = (float(y) + 0.5f) / float(picture.Height());
    std::size_t next = 1;
    while (next + 1 < stops.size() && stops[next][0].get<float>() < at) ++next;
    float from = stops.at(next - 1)[0], to = stops.at(next)[0];
    float share = std::clamp((at - from) / (to - from), 0.f, 1.f);
    std::array<float, 3> factor;
    for (int i = 0; i < 3; ++i)
      factor[i] =
          std::lerp(stops[next - 1][1][i].get<float>(), stops[next][1][i].get<float>(), share);
    for (int x = 0; x < picture.Width(); ++x) {
      Pixel& p = picture.At(x, y);
      p = {std::min(p.a, p.r * factor[0]), std::min(p.a, p.g * factor[1]),
           std::min(p.a, p.b * factor[2]), p.a};
    }
  }
}

Json WithDefaults(const Row& row) {
  Json data =
      row.shared.is_object() ? row.shared.value("defaults", Json::object()) : Json::object();
  // This replaces whole members: an object such as "part" in the row isn't merged with the one in
  // the defaults.
  data.update(row.data);
  return data;
}

Sprite MakeSprite(const std::string& key, const Json& data, const Json& shared, Sources& sources) {
  Sprite sprite;
  sprite.key = key;
  sprite.picture = MakePicture(data, shared, sources);
  auto width = float(sprite.picture.Width()), height = float(sprite.picture.Height());
  if (data.contains("stands")) {
    sprite.pivotX = width / 2;
    sprite.pivotY = data["stands"];
  } else if (data.contains("pivot")) {
    sprite.pivotX = data["pivot"].at(0);
    sprite.pivotY = data["pivot"].at(1);
  } else {
    sprite.pivotX = width / 2;
    sprite.pivotY = height / 2;
  }
  if (data.contains("border")) {
    const Json& border = data["border"];
    // A border is given in pixels before scaling, but "stands" and "pivot" in pixels of the
    // finished picture. At a scale of 0.5, a border of 7 becomes 3.
    float scale = data.value("scale", 1.f);
    auto side = [&](int i) {
      // Round down. If two opposite borders were rounded up, nothing might be left between them.
      return int((border.is_array() ? border.at(i) : border).get<float>() * scale);
    };
    sprite.border = Border{side(0), side(1), side(2), side(3)};
  }
  sprite.trim = data.value("trim", true);
  sprite.tiles = data.value("tiles", false);
  sprite.pixelsPerUnit = data.value("pixelsPerUnit", 4.f);
  return sprite;
}

// Takes a copy, since it erases the members that only the calling recipe knows. A new member read
// by MakePicture or MakeSprite must be added to this list.
void CheckMembers(Json data, std::initializer_list<const char*> more) {
  for (const char* member : more) data.erase(member);
  AllowOnly(data, {"atlas", "crop", "mirror", "ramp", "tile", "arches", "mask", "part", "scale",
                   "grade", "paint", "dusk", "blur", "stands", "pivot", "border", "trim", "tiles",
                   "pixelsPerUnit"});
}

}  // namespace

Grade ReadGrade(const Json& data, const Json& shared) {
  // A string names an entry in the table's shared "grades".
  if (data.is_string()) return ReadGrade(shared.at("grades").at(data.get<std::string>()), shared);
  AllowOnly(data, {"saturation", "gamma", "multiply", "haze"});
  Grade grade;
  grade.saturation = data.value("saturation", 1.f);
  grade.gamma = data.value("gamma", 1.f);
  grade.multiply = data.value("multiply", grade.multiply);
  if (data.contains("haze")) {
    grade.haze = Color(data["haze"].at(0).get<std::string>());
    grade.hazeShare = data["haze"].at(1);
  }
  return grade;
}

Picture Ramped(const Picture& picture, const Json& ramp) {
  AllowOnly(ramp, {"colours", "strength", "lift", "size"});
  Picture light = picture;
  for (Pixel& p : light.Pixels()) p.r = p.g = p.b = (p.r + p.g + p.b) / 3;
  if (ramp.contains("size")) light = Scaled(light, ramp["size"].at(0), ramp["size"].at(1));

  std::vector<float> sorted;
  for (const Pixel& p : light.Pixels()) sorted.push_back(p.r);
  std::ranges::sort(sorted);
  // Skipping the darkest 1% and the lightest 0.5% keeps a few stray pixels from setting the range.
  // Of 1000 sorted pixels, these are numbers 10 and 994.
  float darkest = sorted[sorted.size() / 100];
  float lightest = sorted[sorted.size() - 1 - sorted.size() / 200];

  std::vector<Pixel> colours;
  for (const Json& colour : ramp.at("colours")) colours.push_back(Color(colour.get<std::string>()));
  auto strength = ramp.value("strength", 1.f), lift = ramp.value("lift", 0.f);
  for (Pixel& p : light.Pixels()) {
    float value = std::clamp((p.r - darkest) / (lightest - darkest), 0.f, 1.f) * strength + lift;
    // Staying below 1 keeps the index of the brighter color in range. With three colors, a value
    // of 0.75 gives 1.5, halfway between the second and the third. At least two colors are needed.
    float at = std::clamp(value, 0.f, 0.9999f) * float(colours.size() - 1);
    const Pixel &dark = colours[std::size_t(at)], &bright = colours[std::size_t(at) + 1];
    float share = at - std::floor(at);
    p = {std::lerp(dark.r, bright.r, share), std::lerp(dark.g, bright.g, share),
         std::lerp(dark.b, bright.b, share), 1};
  }
  return light;
}

Picture MakePicture(const Json& data, const Json& shared, Sources& sources) {
  auto path = sources.Find(data.at("file").get<std::string>());
  auto scale = data.value("scale", 1.f);
  // An uncropped SVG is loaded at its final scale, so the steps before "grade" work on scaled
  // pixels. Anything else is scaled after them, so that "crop" and "tile" count pixels of the
  // source.
  bool drawn = path.extension() == ".svg" && !data.contains("crop");
  Picture picture = Load(path, drawn ? scale : 1);

  if (data.contains("crop")) {
    // The four numbers are left, top, right and bottom: [10, 20, 110, 70] cuts out 100 by 50
    // pixels.
    std::array<int, 4> crop = data["crop"];
    picture = Crop(picture, crop[0], crop[1], crop[2] - crop[0], crop[3] - crop[1]);
  }
  if (data.value("mirror", false)) picture = Looped(picture);
  if (data.contains("ramp")) picture = Ramped(picture, data["ramp"]);
  if (data.contains("tile")) picture = Tiled(picture, data["tile"].at(0), data["tile"].at(1));
  if (data.contains("arches")) picture = WithArches(picture, data["arches"]);
  if (data.contains("mask"))
    picture = Masked(picture, Blurred(Load(sources.Find(data["mask"].get<std::string>())), 1));
  if (data.contains("part")) {
    const Json& part = data["part"];
    AllowOnly(part, {"mask", "grade"});
    const Picture mask = Blurred(Load(sources.Find(part.at("mask").get<std::string>())), 1);
    // Grades a copy of the whole picture, cuts it down to the mask and lays it over the ungraded
    // original.
    Draw(picture, Masked(Graded(picture, ReadGrade(part.at("grade"), shared)), mask), 0, 0);
  }
  if (!drawn && scale != 1) picture = Scaled(picture, scale);
  if (data.contains("grade")) picture = Graded(picture, ReadGrade(data["grade"], shared));
  if (data.contains("paint"))
    picture = Silhouette(picture, Color(data["paint"].get<std::string>()));
  // Comes after "paint", which would otherwise replace the darkened colors.
  if (data.contains("dusk")) MultiplyByHeight(picture, data["dusk"]);
  return Blurred(picture, data.value("blur", 0.f));
}

Baked BakeDrawing(const Row& row, Sources& sources) {
  Json data = WithDefaults(row);
  CheckMembers(data, {"file"});
  Baked baked;
  baked.sprites.push_back(MakeSprite(row.key, data, row.shared, sources));
  return baked;
}

Baked BakeFlicker(const Row& row, Sources& sources) {
  Json data = WithDefaults(row);
  CheckMembers(data, {"frames", "seconds", "loop"});
  Baked baked;
  Clip& clip = baked.clips.emplace_back();
  clip.key = row.key;
  clip.loop = data.value("loop", true);
  for (const Json& file : data.at("frames")) {
    // Set only after CheckMembers, which doesn't accept "file" in a row of this recipe. All frames
    // share the row's other members.
    data["file"] = file;
    // The clip's frame is added below, so the names count from 1: ROW_1, ROW_2.
    std::string key = row.key + "_" + std::to_string(clip.frames.size() + 1);
    baked.sprites.push_back(MakeSprite(key, data, row.shared, sources));
    clip.frames.push_back({key, data.at("seconds").get<float>()});
  }
  return baked;
}

}  // namespace bake
