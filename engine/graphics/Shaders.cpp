#include "engine/graphics/Shaders.h"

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

// Texture coordinates in a large atlas need high precision. It must be declared, since OpenGL ES
// has no default for fragment shaders.
constexpr std::string_view head = R"(#version 300 es
precision highp float;
in vec2 uv;
in vec4 color;
flat in int unit;
out vec4 result;
)";

// Value noise: smooth random values from 0 to 1, with a new value at each whole coordinate.
constexpr std::string_view noise = R"(
float random(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }
float noise(vec2 at) {
  vec2 cell = floor(at);
  vec2 part = smoothstep(0.0, 1.0, fract(at));
  return mix(mix(random(cell), random(cell + vec2(1, 0)), part.x),
             mix(random(cell + vec2(0, 1)), random(cell + vec2(1, 1)), part.x), part.y);
}
)";

constexpr std::string_view plain = R"(
void main() { result = Picture(uv) * color; }
)";

// Tints a figure that was hit. Its dark lines take less of the colour, so that its pose can still
// be recognized.
constexpr std::string_view flash = R"(
uniform vec4 _Color;
void main() {
  vec4 own = Picture(uv);
  float light = own.a > 0.0 ? dot(own.rgb, vec3(0.35, 0.5, 0.15)) / own.a : 0.0;
  result = mix(own, vec4(_Color.rgb * own.a, own.a), _Color.a * mix(0.4, 1.0, smoothstep(0.02, 0.3, light))) * color.a;
}
)";

// Fills the sprite's shape with the colour of the vertices.
constexpr std::string_view silhouette = R"(
void main() { result = color * Picture(uv).a; }
)";

// Replaces the colours of a sprite. Its red channel is an index into _SwapTex, a row of 256
// colours. Where the new colour is transparent, the sprite keeps its own.
constexpr std::string_view paletteSwap = R"(
uniform sampler2D _SwapTex;
void main() {
  vec4 own = Picture(uv);
  float index = own.a > 0.0 ? own.r / own.a : 0.0;
  vec4 swapped = texture(_SwapTex, vec2((index * 255.0 + 0.5) / 256.0, 0.5));
  result = mix(own, vec4(swapped.rgb / max(swapped.a, 0.001) * own.a, own.a), swapped.a) * color;
}
)";

// Dissolves a sprite in a random pattern, with a coloured edge. _Alpha is how much of the sprite is
// left, from 1 to 0. _OutlineSize is the width of the edge on the same scale. _NoiseScale is the
// number of noise cells per pixel of the sprite.
constexpr std::string_view dissolve = R"(
uniform float _Alpha;
uniform float _NoiseScale;
uniform float _OutlineSize;
uniform vec4 _Color;
void main() {
  vec4 own = Picture(uv) * color;
  float height = noise(uv * PictureSize() * _NoiseScale);
  if (height >= _Alpha) discard;
  float edge = _Alpha < 1.0 ? step(_Alpha - _OutlineSize, height) : 0.0;
  result = mix(own, vec4(_Color.rgb, 1.0) * own.a, edge * _Color.a);
}
)";

// For a WorldFilter: shows the world as a drawing on a page. Around the focus the world keeps its
// colours. Farther away it becomes a drawing in _Ink on _Paper, and still farther the paper is
// blank.
//
// _Focus: x and y are the position of the focus on the image, from 0 to 1. z and w are the position
//         of the image's upper left corner in the world, in heights of the image. With them, the
//         paper's grain and the pen strokes move with the world.
// _Near:  tints the coloured part; middle grey leaves the colours as they are.
// _Reach: how far from the focus the world is coloured; 1 is most of the screen.
// _Chalk: 1 draws what is bright instead of what is dark, as with chalk on a blackboard.
// _Burnt: 1 chars the page where it is far from both the focus and the middle of the screen.
constexpr std::string_view page = R"(
uniform vec4 _Focus;
uniform vec4 _Paper;
uniform vec4 _Ink;
uniform vec4 _Near;
uniform float _Reach;
uniform float _Chalk;
uniform float _Burnt;
float light(vec2 at) { return dot(Picture(at).rgb, vec3(0.3, 0.59, 0.11)); }
float strokes(vec2 way, vec2 at, float bend) {
  return sin(dot(at, way) * 0.62 + bend * 9.0) * 0.5 + 0.5;
}
void main() {
  // Compute as if the image were 720 pixels high, so that strokes are equally wide on all screens.
  float wide = PictureSize().x / PictureSize().y;
  vec2 at = (uv * vec2(wide, 1.0) + _Focus.zw) * 720.0;
  float ragged = noise(at / 90.0) * 0.20 + noise(at / 26.0) * 0.08 - 0.14;
  float away = length((uv - _Focus.xy) * vec2(1.9, 1.5)) / _Reach + ragged;
  float drawn = smoothstep(0.42, 0.72, away);
  float blank = smoothstep(0.85, 1.5, away);

  // Draw a line where the image is darker than around it. With chalk, also where it is lighter.
  vec3 colour = Picture(uv).rgb;
  float own = dot(colour, vec3(0.3, 0.59, 0.11));
  vec2 near = vec2(2.6 / wide, 2.6) / 720.0;
  float around = (light(uv + near) + light(uv - near) + light(uv + vec2(near.x, -near.y)) +
                  light(uv - vec2(near.x, -near.y))) * 0.25;
  float line = around - own;
  line = smoothstep(0.025, 0.13, mix(line, abs(line), _Chalk));

  vec3 kept = mix(vec3(own), colour, 0.86) * _Near.rgb * 2.0;
  vec3 seen = mix(kept, _Ink.rgb, line * 0.22 * (1.0 - _Chalk));
  if (drawn > 0.0) {
    float dark = mix(1.0 - smoothstep(0.03, 0.55, own), smoothstep(0.10, 0.75, own) * 0.8, _Chalk);
    float bend = noise(at / 40.0);
    float shade = dark * 0.34 +
        smoothstep(0.35, 0.75, strokes(vec2(1.0, 0.7), at, bend)) * smoothstep(0.35, 0.8, dark) * 0.34 +
        smoothstep(0.45, 0.8, strokes(vec2(0.5, -1.0), at, bend)) * smoothstep(0.8, 1.0, dark) * 0.20;
    float inked = max(line * 0.92, shade) * (1.0 - blank * 0.85);
    seen = mix(seen, mix(_Paper.rgb * (0.94 + 0.08 * noise(at / 5.0)), _Ink.rgb, inked), drawn);
  }
  // Don't burn the page near the middle of the screen either. If only the distance from the focus
  // counted, half of the screen would be burnt when the focus is at its edge.
  float held = min(away, length((uv - 0.5) * vec2(1.9, 1.5)) + ragged);
  if (_Burnt > 0.0 && held > 0.6) {
    float burn = held + (noise(at / 38.0) - 0.5) * 0.30 + (noise(at / 9.0) - 0.5) * 0.07;
    float glow = smoothstep(1.03, 1.11, burn) * (1.0 - smoothstep(1.11, 1.17, burn));
    seen *= mix(vec3(1.0), vec3(0.35, 0.2, 0.14), smoothstep(0.78, 1.08, burn));
    seen = mix(seen, vec3(0.05, 0.03, 0.04), smoothstep(1.08, 1.18, burn)) +
           vec3(1.0, 0.42, 0.08) * glow * glow * 0.95;
  }
  result = vec4(seen, 1.0);
}
)";

struct Named {
  std::string_view name;
  std::string_view source;
};
constexpr Named shaders[] = {{"Plain", plain},           {"Flash", flash},
                             {"Silhouette", silhouette}, {"PaletteSwap", paletteSwap},
                             {"Dissolve", dissolve},     {"Page", page}};

// Returns the source of a GLSL function that reads one of the textures, chosen by the variable
// "unit". "before" and "after" are the code around the texture's name. This version of GLSL can't
// index textures with a variable, so the function has a branch for each texture.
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
           std::string(noise) + std::string(shader.source);
  }
  return {};
}

}  // namespace engine
