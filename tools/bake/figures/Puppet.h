#pragma once

#include "tools/bake/figures/Placing.h"
#include "tools/bake/figures/Pose.h"
#include "tools/bake/figures/Wardrobe.h"

namespace bake {

// Makes standing figures run, because the art library "wesnoth" often has no pictures of them
// running. One leg is cut out of a standing figure and drawn twice, bent in its joints, below the
// upper part of the body. All points are in pixels of the library's picture. Fields of the data:
//   torso      the picture for the upper part
//   remove     polygons to cut away from the torso
//   legs       the picture for the leg, if it isn't the one for the torso
//   legDyes    the colors of the leg, if they differ from those of the figure
//   thigh, shin       polygons around the two parts of the leg
//   hip, knee, ankle  the joints of the leg
//   thighStretch      a factor to make a short thigh longer
//   sole       the distance from the ankle to the ground
//   pelvis     the point about which the torso turns
//   hips       how far the near and the far leg are in front of the pelvis
//   lean       how far the torso leans forward when running, in degrees
//   skirt, skirtCut   polygons: the part of the torso that sways by itself, and the part that
//                     is cut away from the torso for it
class Puppet {
 public:
  Puppet(const nlohmann::ordered_json& data, const Wardrobe& wardrobe);

  // Draws the figure so that it stands at the point `foot` of the canvas, in pixels.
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
