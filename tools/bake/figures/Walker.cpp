#include "tools/bake/figures/Walker.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace bake {
namespace {

constexpr float walkerPixels = 4;
// The legs and the upper part overlap by this many pixels, so that no gap shows.
constexpr float overlap = 6;
// The knee of a lifted leg moves forward by this fraction of the lift.
constexpr float kneeBend = 0.6f;
// When the legs move apart, their inner sides come into view, which the original picture doesn't
// show. So the legs are drawn darker (by innerShade) near the line that divided them in the
// picture, up to innerWidth pixels from it. The gap between the legs shows a skirt or a cape, which
// is darker still (betweenLight).
constexpr float innerShade = 0.7f, innerWidth = 8, betweenLight = 0.25f;

Pixel Dimmed(const Pixel& p, float light) { return {p.r * light, p.g * light, p.b * light, p.a}; }

}  // namespace

Walker::Walker(const Picture& ownPicture, Point ownHips, Point ownFoot, float ownScale)
    : picture(ownPicture),
      hips(ownHips),
      foot(ownFoot),
      scale(ownScale),
      length((ownFoot.y - ownHips.y) * ownScale) {}

void Walker::Draw(Picture& canvas, Point at, const Pose& pose) const {
  Point newHips = {at.x + (hips.x - foot.x) * scale + pose.forward * walkerPixels,
                   at.y - length - pose.up * walkerPixels};
  float ground = pose.inAir ? newHips.y + length : at.y;
  float tilt = std::sin(pose.turn * std::numbers::pi_v<float> / 180);
  auto makeLeg = [&](const std::array<float, 2>& leg) {
    float lift = leg[1] * length;
    return Leg{newHips, ground - lift - newHips.y, leg[0] * length, lift, tilt};
  };
  Leg left = makeLeg(pose.legs[0]), right = makeLeg(pose.legs[1]);
  FillBetween(canvas, left, right);
  DrawLeg(canvas, left, right, true);
  DrawLeg(canvas, right, left, false);

  Picture upper = Crop(picture, 0, 0, picture.Width(), int(hips.y + overlap / 2));
  DrawPlaced(canvas, upper,
             {.from = hips,
              .to = newHips,
              .turn = pose.turn,
              .width = scale * pose.width,
              .height = scale * pose.height});
}

float Walker::Swing(const Leg& leg, float height) const {
  float bent = std::sin(std::clamp(height, 0.f, 1.f) * std::numbers::pi_v<float>);
  return std::max(0.f, height) * leg.forward + bent * leg.lift * kneeBend;
}

void Walker::DrawLeg(Picture& canvas, const Leg& leg, const Leg& other, bool left) const {
  float below = (float(picture.Height()) - hips.y) / (foot.y - hips.y);
  float reach = std::abs(leg.tilt) * float(picture.Width()) * scale + overlap;
  int firstY = std::max(0, int(leg.hips.y - reach));
  int lastY = std::min(canvas.Height(), int(leg.hips.y + leg.length * below + reach));
  for (int y = firstY; y < lastY; ++y)
    for (int x = 0; x < canvas.Width(); ++x) {
      float height = (float(y) + 0.5f - leg.hips.y) / leg.length;
      // The hips tilt with the upper part of the body, but the soles stay flat on the ground.
      float across = float(x) + 0.5f - leg.hips.x;
      float sunk = leg.tilt * (across - Swing(leg, height)) * std::clamp(1 - height, 0.f, 1.f);
      height -= sunk / leg.length;
      if (height * leg.length < -overlap / 2) continue;

      float fromX = hips.x + (across - Swing(leg, height)) / scale;
      if ((fromX < hips.x) != left) continue;
      Pixel p = Between(picture, fromX, hips.y + height * (foot.y - hips.y));
      if (p.a <= 0) continue;
      float apart = std::abs(Swing(leg, height) - Swing(other, height));
      float fromCut = std::abs(fromX - hips.x);
      float shade = std::min(1.f, apart / innerWidth) * std::max(0.f, 1 - fromCut / innerWidth);
      canvas.At(x, y) = Over(Dimmed(p, 1 - shade * innerShade), canvas.At(x, y));
    }
}

void Walker::FillBetween(Picture& canvas, const Leg& left, const Leg& right) const {
  float shorter = std::min(left.length, right.length);
  for (int y = int(left.hips.y); y < int(left.hips.y + shorter); ++y) {
    float height = (float(y) + 0.5f - left.hips.y) / shorter;
    Pixel p = Between(picture, hips.x, hips.y + height * (foot.y - hips.y));
    int lastX = int(right.hips.x + Swing(right, height)) + 1;
    for (int x = int(left.hips.x + Swing(left, height)) - 1; x <= lastX; ++x)
      canvas.At(x, y) = Dimmed(p, betweenLight);
  }
}

}  // namespace bake
