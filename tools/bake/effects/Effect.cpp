#include "tools/bake/effects/Effect.h"

#include <algorithm>

#include "tools/bake/Frames.h"
#include "tools/bake/Magnify.h"
#include "tools/bake/Recolour.h"
#include "tools/bake/figures/PixelArt.h"
#include "tools/bake/figures/Placing.h"

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

// Light keeps a little of its own colour before a bright sky.
constexpr float lightOpacity = 0.2f;
// What is fainter has no say in where an effect stands.
constexpr float solid = 0.3f;

// Still pictures are looked at; of those that flicker by, and of large ones, less is enough.
Picture Magnified(const Picture& picture, bool still) {
  constexpr int smallSide = 80, largeSide = 180;
  int larger = std::max(picture.Width(), picture.Height());
  if (larger > largeSide) return picture;
  if (still && larger <= smallSide) return Painted(picture);
  return Blurred(Doubled(picture), 0.5f);
}

// No screen shows more pixels to a unit.
Picture NotTooFine(const Picture& picture, float height) {
  constexpr float finest = 6;
  float tooFine = float(picture.Height()) / height / finest;
  return tooFine > 1 ? Scaled(picture, 1 / tooFine) : picture;
}

}  // namespace

Baked BakeEffect(const Row& row, Sources& sources) {
  const Json& data = row.data;
  AllowOnly(data, {"atlas", "frames", "seconds", "loop", "height", "turn", "light", "stands",
                   "shadow", "hue", "saturation", "value", "tint"});
  std::vector<std::string> files = ExpandFrames(data.at("frames").get<std::string>());
  bool light = data.value("light", false);
  auto height = data.at("height").get<float>();

  Baked baked;
  Clip& clip = baked.clips.emplace_back();
  clip.key = "effects/" + row.key;
  clip.loop = data.value("loop", files.size() == 1);
  int lowest = 0;
  for (const std::string& file : files) {
    Picture picture = Recoloured(Load(sources.Find(file)), data);
    if (!data.value("shadow", true)) picture = WithoutShadow(picture);
    picture = NotTooFine(Magnified(picture, files.size() == 1), height);
    Sprite& sprite = baked.sprites.emplace_back();
    sprite.key = clip.key + "_" + std::to_string(baked.sprites.size());
    sprite.pixelsPerUnit = float(picture.Height()) / height;
    float turn = data.value("turn", 0.f);
    sprite.picture = turn == 0 ? picture : Turned(picture, turn);
    sprite.pivotX = float(sprite.picture.Width()) / 2;
    sprite.pivotY = float(sprite.picture.Height()) / 2;
    lowest = std::max(lowest, Visible(sprite.picture, solid).bottom);
    clip.frames.push_back({sprite.key, data.value("seconds", 1.f)});
  }
  for (Sprite& sprite : baked.sprites) {
    if (data.value("stands", false)) sprite.pivotY = float(sprite.picture.Height() - lowest);
    if (!light) continue;
    // Colours are drawn as they are, and cover what is behind them by their opacity.
    for (Pixel& p : sprite.picture.Pixels()) p.a *= lightOpacity;
  }
  return baked;
}

}  // namespace bake
