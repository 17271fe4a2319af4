#include "tools/bake/figures/Walker.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace bake {
namespace {

constexpr float pixelsPerUnit = 4;
// How far the upper part reaches over the legs, in pixels.
constexpr float overlap = 8;
// A lifted leg's knee goes forward by this share of the lift.
constexpr float kneeBend = 0.6f;
// Where the legs part one sees their inner sides, which nobody painted: dark, and within this many
// pixels of the cut. Behind them is what was there before, darker still, down to this share of the
// legs' length.
constexpr float innerLight = 0.3f, innerWidth = 8, behindLight = 0.3f, behindLength = 0.45f;

Pixel Dimmed(const Pixel& p, float light, float opacity = 1) {
  return {p.r * light * opacity, p.g * light * opacity, p.b * light * opacity, p.a * opacity};
}

}  // namespace

Walker::Walker(const Picture& ownPicture, Point ownHips, Point ownFoot, float ownScale)
    : picture(ownPicture), hips(ownHips), foot(ownFoot), scale(ownScale) {}

void Walker::Draw(Picture& canvas, Point at, const Pose& pose) const {
  float length = (foot.y - hips.y) * scale;
  Point newHips = {at.x + (hips.x - foot.x) * scale + pose.forward * pixelsPerUnit,
                   at.y - length - pose.up * pixelsPerUnit};
  float ground = pose.inAir ? newHips.y + length : at.y;
  DrawBehind(canvas, newHips);
  DrawLeg(canvas, newHips, ground, pose.legs[0], true);
  DrawLeg(canvas, newHips, ground, pose.legs[1], false);

  Picture upper = Crop(picture, 0, 0, picture.Width(), int(hips.y + overlap / 2));
  DrawPlaced(canvas, upper,
             {.from = hips,
              .to = newHips,
              .turn = pose.turn,
              .width = scale * pose.width,
              .height = scale * pose.height});
}

void Walker::DrawBehind(Picture& canvas, Point newHips) const {
  float length = (foot.y - hips.y) * scale;
  int firstY = int(newHips.y), lastY = int(newHips.y + length * behindLength);
  for (int y = firstY; y < lastY; ++y)
    for (int x = 0; x < canvas.Width(); ++x) {
      Pixel p = Between(picture, hips.x + (float(x) + 0.5f - newHips.x) / scale,
                        hips.y + (float(y) + 0.5f - newHips.y) / scale);
      float opacity = std::min(1.f, 3 * float(lastY - y) / float(lastY - firstY));
      canvas.At(x, y) = Over(Dimmed(p, behindLight, opacity), canvas.At(x, y));
    }
}

void Walker::DrawLeg(Picture& canvas, Point newHips, float ground, const std::array<float, 2>& leg,
                     bool left) const {
  float length = (foot.y - hips.y) * scale, lift = leg[1] * length;
  float newLength = ground - lift - newHips.y;
  float bottom = newHips.y + newLength * (float(picture.Height()) - hips.y) / (foot.y - hips.y);
  int lastY = std::min(canvas.Height(), int(bottom) + 1);
  for (int y = std::max(0, int(newHips.y - overlap)); y < lastY; ++y) {
    // From the hips to the sole this goes from 0 to 1.
    float down = (float(y) + 0.5f - newHips.y) / newLength;
    float swing = std::max(0.f, down) * leg[0] * length;
    if (down > 0 && down < 1) swing += std::sin(down * std::numbers::pi_v<float>) * lift * kneeBend;
    float fromY = hips.y + down * (foot.y - hips.y);
    for (int x = 0; x < canvas.Width(); ++x) {
      float fromX = hips.x + (float(x) + 0.5f - newHips.x - swing) / scale;
      if (fromX < 0 || fromX >= float(picture.Width()) || (fromX < hips.x) != left) continue;
      Pixel p = Between(picture, fromX, fromY);
      if (p.a <= 0) continue;
      float inside = std::min(1.f, std::abs(fromX - hips.x) / innerWidth);
      canvas.At(x, y) = Over(Dimmed(p, std::lerp(innerLight, 1.f, inside)), canvas.At(x, y));
    }
  }
}

}  // namespace bake
