#pragma once

#include <array>
#include <compare>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace bake {

// How a figure holds itself in one picture of a clip. Lengths are in units.
struct Pose {
  std::string frame;  // the library's picture
  float turn = 0;     // degrees, clockwise: forwards
  float width = 1, height = 1;
  float forward = 0, up = 0;
  // For figures whose legs move, the near one first. Of one with a puppet: the angles of thigh and
  // shin from straight down, forwards. Else how far the foot is forward and lifted, as shares of
  // the leg's length.
  bool legsMove = false;
  std::array<std::array<float, 2>, 2> legs{};
  float skirt = 0;     // how far its hem trails behind, as a share of its length
  bool inAir = false;  // the feet hang where they are; else the lower one is on the ground
  // Whatever is lowest is on the ground (or `up` above it), however the figure is turned.
  bool lies = false;
  bool dropsThings = false;  // only its body is left, in the middle

  auto operator<=>(const Pose&) const = default;
};

// Throws an error for an unknown member.
Pose ReadPose(const nlohmann::ordered_json& data);

}  // namespace bake
