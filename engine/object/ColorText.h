#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/object/Color.h"

namespace engine {

// "#rgb", "#rrggbb" or "#rrggbbaa"; nothing for any other text.
std::optional<Color> ColorFromText(std::string_view text);
// The eight digits of "#rrggbbaa".
std::string HexDigits(const Color& color);

}  // namespace engine
