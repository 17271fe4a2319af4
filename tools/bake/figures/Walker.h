#pragma once

#include "tools/bake/figures/Placing.h"
#include "tools/bake/figures/Pose.h"

namespace bake {

// Makes a standing figure walk. Below the hips, its picture is divided into a left and a right leg.
// Both legs bend and swing without being cut off from the body, so no gaps appear. Works well for
// broad figures, robes and armor.
class Walker {
 public:
  // `hips` is the point where the legs part, and `foot` the point where the figure stands, both in
  // pixels of the picture. The figure is drawn `scale` times as large as the picture.
  Walker(const Picture& picture, Point hips, Point foot, float scale);

  // Draws the figure so that it stands at the point `at` of the canvas, in pixels.
  void Draw(Picture& canvas, Point at, const Pose& pose) const;

 private:
  struct Leg {
    Point hips;        // position on the canvas
    float length = 0;  // from the hips to the sole, as drawn
    float forward = 0, lift = 0;
    float tilt = 0;  // slope of the hips: how far they sink for each pixel to the right
  };
  // How far the leg swings forward at a height, which is 0 at the hips and 1 at the sole.
  float Swing(const Leg& leg, float height) const;
  void DrawLeg(Picture& canvas, const Leg& leg, const Leg& other, bool left) const;
  void FillBetween(Picture& canvas, const Leg& left, const Leg& right) const;

  const Picture& picture;
  Point hips, foot;
  float scale, length;
};

}  // namespace bake
