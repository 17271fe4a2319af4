#include "tools/bake/Magnify.h"

#include <algorithm>
#include <cmath>

namespace bake {
namespace {

// How different two colors look.
float Distance(const Pixel& p, const Pixel& q) {
  float r = p.r - q.r, g = p.g - q.g, b = p.b - q.b;
  return std::abs(0.299f * r + 0.587f * g + 0.114f * b) +
         std::abs(-0.169f * r - 0.331f * g + 0.5f * b) +
         std::abs(0.5f * r - 0.419f * g - 0.081f * b) + std::abs(p.a - q.a);
}

bool Alike(const Pixel& p, const Pixel& q) { return Distance(p, q) < 155.f / 255; }
bool Equal(const Pixel& p, const Pixel& q) { return Distance(p, q) == 0; }

// A view of the picture that is turned by a multiple of 90°. SmoothCorner can only smooth the lower
// right corner of a pixel, so it is called once for each of four views. The members say where a
// step to the right and a step down in the view lead in the picture. For example, in the second
// view a step to the right leads down in the picture (rightY = 1), and a step down leads to the
// left (downX = -1).
struct TurnedView {
  int rightX, rightY, downX, downY;
};
constexpr TurnedView views[] = {{1, 0, 0, 1}, {0, 1, -1, 0}, {-1, 0, 0, -1}, {0, -1, 1, 0}};

// Smooths one corner of a pixel after Doubled has made four pixels of it. If an edge in the picture
// runs past the lower right corner of the pixel at x, y (as seen in the turned view), this function
// changes those of the four pixels that the edge touches. Names of the neighbours:
//       A B C          E is the pixel itself. The edge runs from G to C if the colors are more
//       D E F F4       alike along that line than across it.
//       G H I I4
//         H5 I5
void SmoothCorner(const Picture& from, Picture& to, int x, int y, const TurnedView& view) {
  auto at = [&](int right, int down) -> const Pixel& {
    return from.Nearest(x + right * view.rightX + down * view.downX,
                        y + right * view.rightY + down * view.downY);
  };
  const Pixel &E = at(0, 0), &F = at(1, 0), &H = at(0, 1);
  if (Equal(E, H) || Equal(E, F)) return;
  const Pixel &B = at(0, -1), &C = at(1, -1), &D = at(-1, 0), &G = at(-1, 1), &I = at(1, 1);
  const Pixel &F4 = at(2, 0), &I4 = at(2, 1), &H5 = at(0, 2), &I5 = at(1, 2);

  float along =
      Distance(E, C) + Distance(E, G) + Distance(I, H5) + Distance(I, F4) + 4 * Distance(H, F);
  float across =
      Distance(H, D) + Distance(H, I5) + Distance(F, I4) + Distance(F, B) + 4 * Distance(E, I);
  if (along > across) return;

  bool strong = along < across &&
                ((!Alike(F, B) && !Alike(H, D)) ||
                 (Alike(E, I) && !Alike(F, I4) && !Alike(H, I5)) || Alike(E, G) || Alike(E, C));
  // An edge that is flatter or steeper than 45° also touches a second of the four pixels.
  bool flat = strong && 2 * Distance(F, G) <= Distance(H, C) && !Equal(E, G) && !Equal(D, G);
  bool steep = strong && Distance(F, G) >= 2 * Distance(H, C) && !Equal(E, C) && !Equal(B, C);

  const Pixel& other = Distance(E, F) <= Distance(E, H) ? F : H;
  auto mix = [&](int right, int down, float share) {
    int dx = right * view.rightX + down * view.downX, dy = right * view.rightY + down * view.downY;
    Pixel& p = to.At(2 * x + int(dx > 0), 2 * y + int(dy > 0));
    p = {std::lerp(p.r, other.r, share), std::lerp(p.g, other.g, share),
         std::lerp(p.b, other.b, share), std::lerp(p.a, other.a, share)};
  };
  mix(1, 1, flat && steep ? 0.875f : flat || steep ? 0.75f : 0.5f);
  if (flat) mix(-1, 1, 0.25f);
  if (steep) mix(1, -1, 0.25f);
}

// Blurs the picture to remove the last stair steps, and then sharpens the edges a little.
Picture Softened(const Picture& picture, float softness, float sharpenFrom, float sharpness) {
  Picture result = Blurred(picture, softness);
  Picture soft = Blurred(result, sharpenFrom);
  for (std::size_t i = 0; i < result.Pixels().size(); ++i) {
    Pixel& p = result.Pixels()[i];
    const Pixel& q = soft.Pixels()[i];
    if (p.a <= 0 || q.a <= 0) continue;
    auto sharpen = [&](float value, float around) {
      value /= p.a;
      return std::clamp(value + sharpness * (value - around / q.a), 0.f, 1.f) * p.a;
    };
    p = {sharpen(p.r, q.r), sharpen(p.g, q.g), sharpen(p.b, q.b), p.a};
  }
  return result;
}

}  // namespace

Picture Doubled(const Picture& picture) {
  Picture result(picture.Width() * 2, picture.Height() * 2);
  for (int y = 0; y < result.Height(); ++y)
    for (int x = 0; x < result.Width(); ++x) result.At(x, y) = picture.At(x / 2, y / 2);
  for (const TurnedView& view : views)
    for (int y = 0; y < picture.Height(); ++y)
      for (int x = 0; x < picture.Width(); ++x) SmoothCorner(picture, result, x, y, view);
  return result;
}

Picture Painted(const Picture& picture) {
  return Softened(Doubled(Doubled(picture)), 0.7f, 1.6f, 0.35f);
}

Picture PaintedNear(const Picture& picture) {
  constexpr float edgeSharpness = 2.2f;
  Picture result = Softened(Doubled(Doubled(Doubled(picture))), 0.9f, 3.2f, 0.85f);
  for (Pixel& p : result.Pixels()) {
    if (p.a <= 0) continue;
    float opacity = std::clamp((p.a - 0.5f) * edgeSharpness + 0.5f, 0.f, 1.f);
    float change = opacity / p.a;
    p = {p.r * change, p.g * change, p.b * change, opacity};
  }
  return result;
}

}  // namespace bake
