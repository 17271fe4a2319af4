#pragma once

#include "tools/bake/figures/Placing.h"
#include "tools/bake/figures/Pose.h"
#include "tools/bake/figures/Wardrobe.h"

namespace bake {

// The library's people have no pictures of running. This cuts one leg out of a standing figure and
// moves it twice, in two joints, below the figure's upper part. All points are in the library's
// pixels:
//   torso      the picture for the upper part
//   remove     polygons to cut away from it
//   legs       the picture for the leg, if another
//   legDyes    its colours, if others
//   thigh, shin  polygons
//   hip, knee, ankle  the leg's joints
//   thighStretch      factor for a short thigh
//   sole       from the ankle to the ground
//   pelvis     the point that the torso turns about
//   hips       how far the near and the far leg are in front of it
//   lean       how far it leans forward when running, in degrees
//   skirt, skirtCut   polygons: what of the torso sways on its own, and what is cut away from it
class Puppet {
 public:
  Puppet(const nlohmann::ordered_json& data, const Wardrobe& wardrobe);

  // With the place where it stands at `foot`, in pixels of the canvas.
  void Draw(Picture& canvas, Point foot, const Pose& pose) const;

 private:
  struct Joints {
    Point knee, ankle;
  };
  Joints Bend(Point hip, const std::array<float, 2>& leg) const;
  float Reach(const std::array<float, 2>& leg) const;
  void DrawLeg(Picture& canvas, Point at, const std::array<float, 2>& leg, float light) const;

  Picture torso, skirt, thigh, shin;
  Point pelvis, hip, knee, ankle;
  std::array<float, 2> hips{};
  float thighStretch = 1, sole = 0, lean = 0;
};

}  // namespace bake
