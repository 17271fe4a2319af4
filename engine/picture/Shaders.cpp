#include "engine/picture/Shaders.h"

namespace engine {

const std::string_view vertexShader = R"(#version 300 es
uniform mat3x2 view;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 corner;
layout(location = 2) in vec4 tint;
out vec2 uv;
out vec4 color;
void main() {
  gl_Position = vec4(view * vec3(position, 1.0), 0.0, 1.0);
  uv = corner;
  color = tint;
})";

const std::string_view fragmentHead = R"(#version 300 es
precision mediump float;
uniform sampler2D picture;
in vec2 uv;
in vec4 color;
out vec4 result;
)";

namespace {

constexpr std::string_view plain = R"(
void main() { result = texture(picture, uv) * color; }
)";

// The figure's shape in one colour: a hit.
constexpr std::string_view flash = R"(
uniform vec4 _Color;
void main() {
  float shape = texture(picture, uv).a;
  vec4 own = texture(picture, uv);
  result = mix(own, vec4(_Color.rgb * shape, shape), _Color.a) * color.a;
}
)";

// Each grey of the picture's red channel becomes a colour of a row of 256.
constexpr std::string_view paletteSwap = R"(
uniform sampler2D _SwapTex;
void main() {
  vec4 own = texture(picture, uv);
  float index = own.a > 0.0 ? own.r / own.a : 0.0;
  vec4 swapped = texture(_SwapTex, vec2((index * 255.0 + 0.5) / 256.0, 0.5));
  vec4 mixed = mix(own, vec4(swapped.rgb * own.a, own.a), swapped.a);
  result = mixed * color;
}
)";

// Burns away along a noise, with a glowing edge. _Alpha is how much is still there.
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
  vec4 own = texture(picture, uv) * color;
  float height = noise(uv * _NoiseScale);
  if (height > _Alpha) discard;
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

}  // namespace

std::string_view FragmentShader(std::string_view name) {
  for (const Named& shader : shaders) {
    if (shader.name == name) return shader.source;
  }
  return plain;
}

}  // namespace engine
