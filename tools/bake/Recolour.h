#pragma once

#include <nlohmann/json_fwd.hpp>

#include "tools/bake/Picture.h"

namespace bake {

// Changes the colors of a picture. `data` says how, and all its fields can be left out:
//   tint        a color for the whole picture. The lightest parts stay nearly white.
//   ramp        a list of colors, dark to light: each pixel gets the one for its lightness
//   hue         degrees to turn all colors by, from red towards green
//   saturation  factor
//   value       factor for the brightness
Picture Recoloured(const Picture& picture, const nlohmann::ordered_json& data);

}  // namespace bake
