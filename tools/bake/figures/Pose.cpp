/*
 * Reads one pose from JSON, with a default for each absent field. "frame" is allowed but not
 * stored, because the data has a number there and Pose::frame is a name.
 */
#include "tools/bake/figures/Pose.h"

#include "tools/bake/Recipe.h"

namespace bake {

Pose ReadPose(const nlohmann::ordered_json& data) {
  AllowOnly(data, {"frame", "turn", "width", "height", "forward", "up", "legs", "skirt", "inAir"});
  Pose pose;
  pose.turn = data.value("turn", 0.f);
  pose.width = data.value("width", 1.f);
  pose.height = data.value("height", 1.f);
  pose.forward = data.value("forward", 0.f);
  pose.up = data.value("up", 0.f);
  // The field's presence decides, so legs given as all zeros still count as moved.
  pose.legsMove = data.contains("legs");
  pose.legs = data.value("legs", pose.legs);
  pose.skirt = data.value("skirt", 0.f);
  pose.inAir = data.value("inAir", false);
  return pose;
}

}  // namespace bake
