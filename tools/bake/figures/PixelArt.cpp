#include "tools/bake/figures/PixelArt.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <map>

namespace bake {
namespace {

// The figures of the art library wear these shades of magenta, which stand for the color of a team.
// The first one is the medium shade, and the others follow from dark to light.
constexpr std::array<std::uint32_t, 19> teamShades = {
    0xF49AC1, 0x3F0016, 0x55002A, 0x690039, 0x7B0045, 0x8C0051, 0x9E005D,
    0xB10069, 0xC30074, 0xD6007F, 0xEC008C, 0xEE3D96, 0xEF5BA1, 0xF172AC,
    0xF287B6, 0xF6ADCD, 0xF8C1D9, 0xFAD5E5, 0xFDE9F1};
constexpr std::uint32_t shadowColour = 0x332A42;

// Returns the color as it is in the picture's file. In memory, colors are multiplied by the
// opacity, so divide by it. Rounding restores the exact value.
std::uint32_t Rgb(const Pixel& p) {
  if (p.a <= 0) return 0;
  auto channel = [&](float value) { return std::uint32_t(std::lround(value / p.a * 255)); };
  return channel(p.r) << 16 | channel(p.g) << 8 | channel(p.b);
}

float Brightness(std::uint32_t rgb) {
  return float((rgb >> 16) + (rgb >> 8 & 255) + (rgb & 255)) / (3 * 255);
}

// Returns the color that replaces one of teamShades. The medium shade becomes the team's color
// itself, darker shades a darker one, and lighter shades a mix with white.
Pixel TeamShade(std::uint32_t shade, const Pixel& team) {
  constexpr float darkness = 0.7f;
  float light = Brightness(shade), middle = Brightness(teamShades[0]);
  if (light <= middle) {
    float share = std::pow(light / middle, darkness);
    return {team.r * share, team.g * share, team.b * share, 1};
  }
  float share = (1 - light) / (1 - middle);
  return {std::lerp(1.f, team.r, share), std::lerp(1.f, team.g, share),
          std::lerp(1.f, team.b, share), 1};
}

bool Contains(const Polygon& polygon, float x, float y) {
  bool inside = false;
  for (std::size_t i = 0, j = polygon.size() - 1; i < polygon.size(); j = i++) {
    auto [fromX, fromY] = polygon[j];
    auto [toX, toY] = polygon[i];
    if ((fromY > y) != (toY > y) && x < fromX + (toX - fromX) * (y - fromY) / (toY - fromY))
      inside = !inside;
  }
  return inside;
}

Picture Kept(const Picture& picture, const Polygon& polygon, bool inside) {
  Picture result = picture;
  for (int y = 0; y < result.Height(); ++y)
    for (int x = 0; x < result.Width(); ++x)
      if (Contains(polygon, float(x) + 0.5f, float(y) + 0.5f) != inside) result.At(x, y) = {};
  return result;
}

// Returns the connected pieces of a picture, each as indexes into Pixels(). Pixels that touch only
// at a corner are connected, too.
std::vector<std::vector<std::size_t>> Pieces(const Picture& picture) {
  constexpr float leastOpacity = 40.f / 255;
  int width = picture.Width(), height = picture.Height();
  std::vector<bool> seen(picture.Pixels().size());
  std::vector<std::vector<std::size_t>> pieces;
  for (std::size_t start = 0; start < seen.size(); ++start) {
    if (seen[start] || picture.Pixels()[start].a <= leastOpacity) continue;
    seen[start] = true;
    std::vector<std::size_t>& piece = pieces.emplace_back(1, start);
    for (std::size_t i = 0; i < piece.size(); ++i) {
      int atX = int(piece[i]) % width, atY = int(piece[i]) / width;
      for (int y = std::max(0, atY - 1); y <= std::min(height - 1, atY + 1); ++y)
        for (int x = std::max(0, atX - 1); x <= std::min(width - 1, atX + 1); ++x) {
          std::size_t next = std::size_t(y) * width + x;
          if (seen[next] || picture.Pixels()[next].a <= leastOpacity) continue;
          seen[next] = true;
          piece.push_back(next);
        }
    }
  }
  return pieces;
}

}  // namespace

Picture Dyed(const Picture& picture, const Dyes& dyes) {
  std::map<std::uint32_t, Pixel> changes;
  if (dyes.team)
    for (std::uint32_t shade : teamShades) changes[shade] = TeamShade(shade, *dyes.team);
  for (const auto& [from, to] : dyes.exact) changes[Rgb(from)] = to;

  Picture result = picture;
  for (Pixel& p : result.Pixels()) {
    if (p.a <= 0) continue;
    auto change = changes.find(Rgb(p));
    if (change == changes.end()) continue;
    const Pixel& to = change->second;
    p = {to.r * p.a, to.g * p.a, to.b * p.a, p.a};
  }
  return result;
}

Picture WithoutShadow(const Picture& picture) {
  constexpr float faint = 24.f / 255, translucent = 200.f / 255, dark = 72.5f / 255;
  Picture result = picture;
  for (Pixel& p : result.Pixels())
    if (p.a < faint || (p.a < translucent && std::max({p.r, p.g, p.b}) <= dark * p.a) ||
        Rgb(p) == shadowColour)
      p = {};
  return result;
}

Picture OnlySolid(const Picture& picture) {
  constexpr float solid = 200.f / 255;
  Picture result = picture;
  for (Pixel& p : result.Pixels())
    if (p.a < solid) p = {};
  return result;
}

Picture Inside(const Picture& picture, const Polygon& polygon) {
  return Kept(picture, polygon, true);
}
Picture Outside(const Picture& picture, const Polygon& polygon) {
  return Kept(picture, polygon, false);
}

Picture WithoutCrumbs(const Picture& picture) {
  constexpr std::size_t smallest = 8;
  Picture result = picture;
  for (const auto& piece : Pieces(picture))
    if (piece.size() < smallest)
      for (std::size_t at : piece) result.Pixels()[at] = {};
  return result;
}

Picture LargestPiece(const Picture& picture) {
  Picture result(picture.Width(), picture.Height());
  auto pieces = Pieces(picture);
  if (pieces.empty()) return result;
  for (std::size_t at : *std::ranges::max_element(pieces, {}, &std::vector<std::size_t>::size))
    result.Pixels()[at] = picture.Pixels()[at];
  return result;
}

Bounds Visible(const Picture& picture, float opacity) {
  Bounds bounds{picture.Width(), picture.Height(), 0, 0};
  for (int y = 0; y < picture.Height(); ++y)
    for (int x = 0; x < picture.Width(); ++x) {
      if (picture.At(x, y).a < opacity) continue;
      bounds = {std::min(bounds.left, x), std::min(bounds.top, y), std::max(bounds.right, x + 1),
                std::max(bounds.bottom, y + 1)};
    }
  return bounds.right == 0 ? Bounds{} : bounds;
}

}  // namespace bake
