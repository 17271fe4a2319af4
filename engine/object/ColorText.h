#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/object/Color.h"

namespace engine {

// Reads "#rgb", "#rrggbb" or "#rrggbbaa". Empty for any other text.
std::optional<Color> ColorFromText(std::string_view text);
// Returns the eight digits of "#rrggbbaa", without the "#".
std::string HexDigits(const Color& color);

}  // namespace engine
