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
  void DrawBehind(Picture& canvas, Point newHips) const;
  void DrawLeg(Picture& canvas, Point newHips, float ground, const std::array<float, 2>& leg,
               bool left) const;

  const Picture& picture;
  Point hips, foot;
  float scale;
};

}  // namespace bake
