#pragma once

#include "tools/bake/figures/Placing.h"
#include "tools/bake/figures/Pose.h"

namespace bake {

// Lets a standing figure walk on the legs that it was painted with. Below the hips the picture is
// parted into a left and a right leg; each bends and swings without being cut off, so that nothing
// gapes. Good for what is broad, robed or armoured.
class Walker {
 public:
  // `hips` is the point between the legs where they part, `foot` where the figure stands, both in
  // pixels of the picture. `scale` is the figure's.
  Walker(const Picture& picture, Point hips, Point foot, float scale);

  // With the place where it stands at `at`, in pixels of the canvas.
  void Draw(Picture& canvas, Point at, const Pose& pose) const;

 private:
  struct Leg {
    Point hips;        // on the canvas
    float length = 0;  // as seen, from there to the sole
    float forward = 0, lift = 0;
    float tilt = 0;  // how much the line of the hips sinks for each pixel to the right
  };
  // Heights on a leg go from 0 at the hips to 1 at the sole.
  float Swing(const Leg& leg, float height) const;
  void DrawLeg(Picture& canvas, const Leg& leg, const Leg& other, bool left) const;
  void FillBetween(Picture& canvas, const Leg& left, const Leg& right) const;

  const Picture& picture;
  Point hips, foot;
  float scale, length;
};

}  // namespace bake
