#pragma once

#include <array>
#include <compare>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace bake {

// How a figure holds itself in one frame of a clip. Lengths are in world units.
struct Pose {
  std::string frame;  // name of a picture in the art library
  float turn = 0;     // degrees, clockwise: leans forward
  float width = 1, height = 1;
  float forward = 0, up = 0;
  // The positions of moving legs: first those of the leg that is nearer to the viewer. For a
  // Puppet, they are the angles of thigh and shin: 0 is straight down, and positive angles are to
  // the front. For a Walker, they say how far the foot is moved forward and how far it is lifted,
  // as fractions of the leg's length.
  bool legsMove = false;
  std::array<std::array<float, 2>, 2> legs{};
  float skirt = 0;     // how far a skirt's hem trails behind, as a fraction of the skirt's length
  bool inAir = false;  // both feet are in the air; otherwise the lower one is on the ground
  // Whether the figure's lowest point is on the ground (or `up` above it), however the figure is
  // turned.
  bool lies = false;
  bool dropsThings = false;  // leaves only the body, without weapons

  auto operator<=>(const Pose&) const = default;
};

// Throws an error if `data` has an unknown field.
Pose ReadPose(const nlohmann::ordered_json& data);

}  // namespace bake
