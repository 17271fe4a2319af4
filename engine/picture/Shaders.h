#pragma once

#include <string_view>

namespace engine {

// The same for all: positions go through "view", a matrix of two rows.
extern const std::string_view vertexShader;

// What all fragment shaders begin with. Colours are premultiplied throughout.
extern const std::string_view fragmentHead;
// What a material's shader does with a pixel; the plain one for a name that doesn't exist.
std::string_view FragmentShader(std::string_view name);

}  // namespace engine
