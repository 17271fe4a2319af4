#pragma once

#include <nlohmann/json_fwd.hpp>

#include "tools/bake/Picture.h"

namespace bake {

// Gives a picture other colours; what isn't named stays:
//   tint        brightness in this colour, the brightest parts towards white
//   ramp        a row of colours, dark to light: each one takes the place of its lightness
//   hue         degrees to turn all colours by, from red towards green
//   saturation  factor
//   value       factor for the brightness
Picture Recoloured(const Picture& picture, const nlohmann::ordered_json& data);

}  // namespace bake
