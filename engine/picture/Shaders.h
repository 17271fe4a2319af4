#pragma once

#include <string>
#include <string_view>

namespace engine {

// One draw call can show this many textures, so that sprites of many atlases lie over one another
// in any order without a call for each.
inline constexpr int texturesPerCall = 8;

// The same for all: positions go through "view", a matrix of two rows.
extern const std::string_view vertexShader;

// The whole source of a material's shader; empty for a name that doesn't exist. Each shader's own
// part reads the sprite with Picture(uv). Colours are premultiplied throughout.
std::string FragmentShader(std::string_view name, int textures);

}  // namespace engine
