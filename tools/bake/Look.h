#pragma once

#include <filesystem>
#include <string>

#include "tools/bake/Picture.h"

namespace bake {

// Pictures for people who make art, drawn from nothing but what was baked.

// Every sprite of an atlas with its key.
Picture DrawSheet(const std::filesystem::path& output, const std::string& atlas);

// Every clip with this part in its key, picture by picture, standing on the ground. A dot marks
// each picture at which the clip tells something.
Picture DrawClips(const std::filesystem::path& output, const std::string& part);

// A screen of 1280 × 720 pixels as the game shows it: a place's backdrop, some ground, and things
// on it. content/art/samples/NAME.json says what:
//   place          its backdrop and ground
//   map            rows of cells from the upper left: # earth, / \ slopes of 45°, ab up and cd down
//                  at 26°
//   behind, front  things before and after the fighters, [key, x, y] with the pivot's place in
//                  pixels; or {key, at, mirror, scale}; or {light, at, size, strength}
// `camera` moves the view, in units to the right and upwards.
struct View {
  float right = 0, up = 0;
};
Picture DrawSample(const std::filesystem::path& content, const std::filesystem::path& output,
                   const std::string& sample, View camera);

}  // namespace bake
