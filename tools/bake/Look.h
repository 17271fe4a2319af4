#pragma once

#include <filesystem>
#include <string>

#include "tools/bake/Picture.h"

namespace bake {

// The functions below draw overviews of the finished art, for people who make art.

// Draws all sprites of an atlas with their keys.
Picture DrawSheet(const std::filesystem::path& output, const std::string& atlas);

// Draws all clips that have this text in their keys, frame by frame, on the ground. A dot marks
// each frame that raises an event.
Picture DrawClips(const std::filesystem::path& output, const std::string& part);

// Draws a screen of 1280 × 720 pixels like the game: the backdrop of a location, some ground, and
// things on it. content/art/samples/NAME.json describes the screen:
//   place                   the backdrop, which also names the ground
//   map                     rows of cells from the upper left: # is earth, / and \ are slopes
//                           of 45°, ab rises and cd falls at 26°
//   behind, front, lights   things behind the earth, in front of it, and above everything else, as
//                           [key, x, y] with the position of the pivot in pixels, as
//                           {key, at, mirror, scale, tint}, or as {light, at, size, strength}
// `camera` moves the view to the right and upwards, in world units.
struct View {
  float right = 0, up = 0;
};
Picture DrawSample(const std::filesystem::path& content, const std::filesystem::path& output,
                   const std::string& sample, View camera);

}  // namespace bake
