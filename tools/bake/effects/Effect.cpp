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

// Effects with the field "light" brighten what is behind them. For that, they keep their colors,
// but their opacity is multiplied by this factor. With no opacity at all, an effect would vanish in
// front of a bright sky.
constexpr float lightOpacity = 0.2f;
// The lower end of an effect is the lowest pixel with at least this opacity.
constexpr float solid = 0.3f;

// Magnifies small pictures. A still picture gets the best quality. Animations and larger pictures
// need less, and very large ones stay as they are.
Picture Magnified(const Picture& picture, bool still) {
  constexpr int smallSide = 80, largeSide = 180;
  int larger = std::max(picture.Width(), picture.Height());
  if (larger > largeSide) return picture;
  if (still && larger <= smallSide) return Painted(picture);
  return Blurred(Doubled(picture), 0.5f);
}

// Scales a picture down if it has more pixels per world unit than any screen can show.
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
    // The game draws a sprite by adding its colors to the background. The opacity only decides how
    // much of the background is covered first. So a low opacity makes the sprite shine.
    for (Pixel& p : sprite.picture.Pixels()) p.a *= lightOpacity;
  }
  return baked;
}

}  // namespace bake
