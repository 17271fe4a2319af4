#include "engine/picture/Shaders.h"

namespace engine {

const std::string_view vertexShader = R"(#version 300 es
uniform mat3x2 view;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 tint;
layout(location = 3) in int texture;
out vec2 uv;
out vec4 color;
flat out int unit;
void main() {
  gl_Position = vec4(view * vec3(position, 1.0), 0.0, 1.0);
  uv = corner;
  color = tint;
  unit = texture;
})";

namespace {

// Places in a large atlas need the high precision, which phones don't take by themselves.
constexpr std::string_view head = R"(#version 300 es
precision highp float;
in vec2 uv;
in vec4 color;
flat in int unit;
out vec4 result;
)";

constexpr std::string_view plain = R"(
void main() { result = Picture(uv) * color; }
)";

// The figure in one colour, but for its dark lines, which keep its pose readable: a hit.
constexpr std::string_view flash = R"(
uniform vec4 _Color;
void main() {
  vec4 own = Picture(uv);
  float light = own.a > 0.0 ? dot(own.rgb, vec3(0.35, 0.5, 0.15)) / own.a : 0.0;
  result = mix(own, vec4(_Color.rgb * own.a, own.a), _Color.a * mix(0.4, 1.0, smoothstep(0.02, 0.3, light))) * color.a;
}
)";

// The picture's red channel chooses a colour from a row of 256; a clear one keeps the picture's.
constexpr std::string_view paletteSwap = R"(
uniform sampler2D _SwapTex;
void main() {
  vec4 own = Picture(uv);
  float index = own.a > 0.0 ? own.r / own.a : 0.0;
  vec4 swapped = texture(_SwapTex, vec2((index * 255.0 + 0.5) / 256.0, 0.5));
  result = mix(own, vec4(swapped.rgb / max(swapped.a, 0.001) * own.a, own.a), swapped.a) * color;
}
)";

// Burns away along a noise, with a glowing edge. _Alpha is how much is still there, _NoiseScale
// how many grains lie on a pixel of the picture.
constexpr std::string_view dissolve = R"(
uniform float _Alpha;
uniform float _NoiseScale;
uniform float _OutlineSize;
uniform vec4 _Color;
float random(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }
float noise(vec2 at) {
  vec2 cell = floor(at);
  vec2 part = smoothstep(0.0, 1.0, fract(at));
  return mix(mix(random(cell), random(cell + vec2(1, 0)), part.x),
             mix(random(cell + vec2(0, 1)), random(cell + vec2(1, 1)), part.x), part.y);
}
void main() {
  vec4 own = Picture(uv) * color;
  float height = noise(uv * PictureSize() * _NoiseScale);
  if (height >= _Alpha) discard;
  float edge = _Alpha < 1.0 ? step(_Alpha - _OutlineSize, height) : 0.0;
  result = mix(own, vec4(_Color.rgb, 1.0) * own.a, edge * _Color.a);
}
)";

struct Named {
  std::string_view name;
  std::string_view source;
};
constexpr Named shaders[] = {
    {"Plain", plain}, {"Flash", flash}, {"PaletteSwap", paletteSwap}, {"Dissolve", dissolve}};

// A function that does the same with whichever texture a corner names. This version of the
// language can't count through textures.
std::string ForEachTexture(std::string_view declaration, std::string_view before,
                           std::string_view after, int textures) {
  std::string source(declaration);
  source += " {\n";
  for (int i = 0; i < textures; ++i) {
    if (i + 1 < textures) source += "  if (unit == " + std::to_string(i) + ")";
    source += "  return " + std::string(before) + "pictures[" + std::to_string(i) + "]" +
              std::string(after) + ";\n";
  }
  return source + "}\n";
}

}  // namespace

std::string FragmentShader(std::string_view name, int textures) {
  for (const Named& shader : shaders) {
    if (shader.name != name) continue;
    return std::string(head) + "uniform sampler2D pictures[" + std::to_string(textures) + "];\n" +
           ForEachTexture("vec4 Picture(vec2 at)", "textureLod(", ", at, 0.0)", textures) +
           ForEachTexture("vec2 PictureSize()", "vec2(textureSize(", ", 0))", textures) +
           std::string(shader.source);
  }
  return {};
}

}  // namespace engine
