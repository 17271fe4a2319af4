#include "tools/bake/Recolour.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

namespace bake {
namespace {

// Gives a pixel the color of the tint, and keeps its lightness. The color of the pixel must not be
// multiplied by its opacity.
void Tint(Pixel& p, const Pixel& tint) {
  constexpr float strength = 1.35f, highlightFrom = 0.75f, highlight = 1.6f, whitest = 0.45f;
  float light = 0.3f * p.r + 0.59f * p.g + 0.11f * p.b;
  float white = std::clamp((light - highlightFrom) * highlight, 0.f, whitest);
  auto change = [&](float colour) {
    return std::min(1.f, std::min(1.f, colour * light * strength) + white * (1 - colour));
  };
  p = {change(tint.r), change(tint.g), change(tint.b), p.a};
}

// Gives a pixel the color that the ramp has for its lightness. The color of the pixel must not be
// multiplied by its opacity.
void LookUp(Pixel& p, const std::vector<Pixel>& ramp) {
  float light = std::clamp(0.3f * p.r + 0.59f * p.g + 0.11f * p.b, 0.f, 0.9999f);
  float at = light * float(ramp.size() - 1), share = at - std::floor(at);
  const Pixel &dark = ramp[std::size_t(at)], &bright = ramp[std::size_t(at) + 1];
  p = {std::lerp(dark.r, bright.r, share), std::lerp(dark.g, bright.g, share),
       std::lerp(dark.b, bright.b, share), p.a};
}

void TurnHue(Pixel& p, float degrees, float saturation) {
  float most = std::max({p.r, p.g, p.b}), least = std::min({p.r, p.g, p.b}), range = most - least;
  if (range <= 0) return;
  // The position on the color wheel. Red, yellow, green, cyan, blue and magenta are one unit apart.
  float hue = most == p.r   ? (p.g - p.b) / range + 6
              : most == p.g ? (p.b - p.r) / range + 2
                            : (p.r - p.g) / range + 4;
  hue += degrees / 60 + 12;
  range = most * std::min(1.f, range / most * saturation);
  auto channel = [&](float offset) {
    float at = std::fmod(offset + hue, 6.f);
    return most - range * std::clamp(std::min(at, 4 - at), 0.f, 1.f);
  };
  p = {channel(5), channel(3), channel(1), p.a};
}

}  // namespace

Picture Recoloured(const Picture& picture, const nlohmann::ordered_json& data) {
  bool tinted = data.contains("tint");
  Pixel tint = tinted ? Color(data["tint"].get<std::string>()) : Pixel{};
  std::vector<Pixel> ramp;
  if (data.contains("ramp"))
    for (const auto& colour : data["ramp"]) ramp.push_back(Color(colour.get<std::string>()));
  auto hue = data.value("hue", 0.f), saturation = data.value("saturation", 1.f);
  auto value = data.value("value", 1.f);
  if (!tinted && ramp.empty() && hue == 0 && saturation == 1 && value == 1) return picture;

  Picture result = picture;
  for (Pixel& p : result.Pixels()) {
    if (p.a <= 0) continue;
    Pixel plain{p.r / p.a, p.g / p.a, p.b / p.a, p.a};
    if (tinted) Tint(plain, tint);
    if (!ramp.empty()) LookUp(plain, ramp);
    if (hue != 0 || saturation != 1) TurnHue(plain, hue, saturation);
    auto finish = [&](float channel) { return std::clamp(channel * value, 0.f, 1.f) * p.a; };
    p = {finish(plain.r), finish(plain.g), finish(plain.b), p.a};
  }
  return result;
}

}  // namespace bake
