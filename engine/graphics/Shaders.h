#pragma once

#include <string>
#include <string_view>

namespace engine {

// How many textures one draw call can show. If it were only one, overlapping sprites of different
// atlases would need a call each. All devices support 16 textures; the last one is left for a
// texture of the material.
inline constexpr int texturesPerCall = 15;

// The vertex shader of all materials. Its uniform "view" is the matrix that converts positions to
// OpenGL's coordinates.
extern const std::string_view vertexShader;

// The source of the fragment shader with this name, for draw calls with at most "textures"
// textures. Empty if there is no such shader. In the shaders, Picture(uv) reads the sprite's
// colour. All colours are premultiplied.
std::string FragmentShader(std::string_view name, int textures);

}  // namespace engine
