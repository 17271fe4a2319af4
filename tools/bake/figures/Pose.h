#pragma once

#include <array>
#include <compare>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace bake {

// How a figure holds itself in one frame of a clip. Lengths are in world units.
struct Pose {
  std::string frame;  // name of a picture in the art library
  float turn = 0;     // degrees, clockwise; positive values lean the figure forward
  float width = 1, height = 1;
  float forward = 0, up = 0;
  // How each of the two legs is moved.
  // - For a Puppet, the leg nearer to the viewer comes first. Its numbers are the angles of thigh
  //   and shin in degrees: 0 is straight down, and positive angles are to the front.
  // - For a Walker, the leg on the left of the picture comes first. Its numbers say how far the
  //   foot is moved forward and how far it is lifted, as fractions of the leg's length.
  bool legsMove = false;
  std::array<std::array<float, 2>, 2> legs{};
  float skirt = 0;     // how far a skirt's hem trails behind, as a fraction of the skirt's length
  bool inAir = false;  // both feet are in the air; otherwise the lower foot is on the ground
  // Puts the figure's lowest point on the ground (or `up` above it) instead of its feet. Used for
  // figures that lie or are turned over.
  bool lies = false;
  bool dropsThings = false;  // shows only the body, without weapons and other separate things

  auto operator<=>(const Pose&) const = default;
};

// Throws an error if `data` has an unknown field.
Pose ReadPose(const nlohmann::ordered_json& data);

}  // namespace bake
