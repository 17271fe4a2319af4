#include "tools/bake/figures/Placing.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace bake {
namespace {

// How much each of four neighbouring pixels in a row counts in a cubic interpolation. The point
// lies between the second and the third, at the distance t from the second.
std::array<float, 4> CubicShares(float t) {
  float t2 = t * t, t3 = t2 * t;
  return {(-t3 + 2 * t2 - t) / 2, (3 * t3 - 5 * t2 + 2) / 2, (-3 * t3 + 4 * t2 + t) / 2,
          (t3 - t2) / 2};
}

}  // namespace

Pixel Between(const Picture& picture, float x, float y) {
  float left = std::floor(x - 0.5f), top = std::floor(y - 0.5f);
  int firstX = int(left) - 1, firstY = int(top) - 1;
  if (firstX < -3 || firstY < -3 || firstX >= picture.Width() || firstY >= picture.Height())
    return {};
  auto across = CubicShares(x - 0.5f - left), down = CubicShares(y - 0.5f - top);
  Pixel sum;
  for (int row = 0; row < 4; ++row) {
    if (firstY + row < 0 || firstY + row >= picture.Height()) continue;
    for (int column = 0; column < 4; ++column) {
      if (firstX + column < 0 || firstX + column >= picture.Width()) continue;
      const Pixel& p = picture.At(firstX + column, firstY + row);
      float share = across[column] * down[row];
      sum = {sum.r + p.r * share, sum.g + p.g * share, sum.b + p.b * share, sum.a + p.a * share};
    }
  }
  // Cubic interpolation overshoots at sharp edges, so limit the values. A color that is brighter
  // than its opacity allows would show as a bright rim.
  float k = sum.a > 1 ? 1 / sum.a : 1, a = std::clamp(sum.a, 0.f, 1.f);
  return {std::clamp(sum.r * k, 0.f, a), std::clamp(sum.g * k, 0.f, a),
          std::clamp(sum.b * k, 0.f, a), a};
}

Pixel Over(const Pixel& above, const Pixel& below) {
  float rest = 1 - above.a;
  return {above.r + below.r * rest, above.g + below.g * rest, above.b + below.b * rest,
          above.a + below.a * rest};
}

void DrawPlaced(Picture& canvas, const Picture& piece, const Placing& placing) {
  float angle = placing.turn * std::numbers::pi_v<float> / 180;
  float c = std::cos(angle), s = std::sin(angle);
  // The matrix from the piece to the canvas: first a shear by `lean`, then the scale, then the
  // rotation.
  float xx = c * placing.width, yx = s * placing.width;
  float xy = xx * placing.lean - s * placing.height, yy = yx * placing.lean + c * placing.height;
  float determinant = xx * yy - xy * yx;

  float left = float(canvas.Width()), top = float(canvas.Height()), right = 0, bottom = 0;
  for (float x : {0.f, float(piece.Width())})
    for (float y : {0.f, float(piece.Height())}) {
      float toX = xx * (x - placing.from.x) + xy * (y - placing.from.y) + placing.to.x;
      float toY = yx * (x - placing.from.x) + yy * (y - placing.from.y) + placing.to.y;
      left = std::min(left, toX), right = std::max(right, toX);
      top = std::min(top, toY), bottom = std::max(bottom, toY);
    }
  int lastX = std::min(canvas.Width(), int(right) + 2);
  int lastY = std::min(canvas.Height(), int(bottom) + 2);
  for (int y = std::max(0, int(top) - 1); y < lastY; ++y)
    for (int x = std::max(0, int(left) - 1); x < lastX; ++x) {
      float across = float(x) + 0.5f - placing.to.x, down = float(y) + 0.5f - placing.to.y;
      Pixel p = Between(piece, (yy * across - xy * down) / determinant + placing.from.x,
                        (xx * down - yx * across) / determinant + placing.from.y);
      if (p.a > 0) canvas.At(x, y) = Over(p, canvas.At(x, y));
    }
}

Picture Turned(const Picture& picture, float degrees) {
  int diagonal = int(std::ceil(std::hypot(picture.Width(), picture.Height())));
  Picture result(diagonal, diagonal);
  DrawPlaced(result, picture,
             {.from = {float(picture.Width()) / 2, float(picture.Height()) / 2},
              .to = {float(diagonal) / 2, float(diagonal) / 2},
              .turn = degrees});
  return result;
}

}  // namespace bake
