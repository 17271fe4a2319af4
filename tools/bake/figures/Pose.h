#pragma once

#include <array>
#include <compare>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace bake {

// How a figure holds itself in one frame of a clip. Lengths are in units.
struct Pose {
  std::string frame;  // name of the library's picture
  float turn = 0;     // degrees, clockwise: leans forward
  float width = 1, height = 1;
  float forward = 0, up = 0;
  // The positions of moving legs, of the near leg first. For a Puppet: the angles of thigh and
  // shin, from straight down to the front. For a Walker: how far the foot is moved forward and
  // lifted, as fractions of the leg's length.
  bool legsMove = false;
  std::array<std::array<float, 2>, 2> legs{};
  float skirt = 0;     // how far the hem trails behind, as a fraction of the skirt's length
  bool inAir = false;  // both feet are in the air; otherwise the lower one is on the ground
  // The lowest point of the figure is on the ground (or `up` above it), no matter how it is turned.
  bool lies = false;
  bool dropsThings = false;  // leaves only the body, without weapons

  auto operator<=>(const Pose&) const = default;
};

// Throws an error for an unknown member.
Pose ReadPose(const nlohmann::ordered_json& data);

}  // namespace bake
