#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for the backdrop of a location. It writes an object template to
// content/places/KEY.json, which the game attaches to its camera. It writes the same data to
// places/KEY.json, for the overviews of Look.h. "layers" lists pictures, veils and lights from back
// to front. Positions are in pixels from the upper left of a screen of 1280 × 720. The surface of
// the ground is at y = 512:
//   {"name": "hills", "picture": {…a drawing…}, "at": [-130, 262], "speed": 0.15, "repeat": "loop"}
//   {"veil": "#e6e2cc", "from": 120, "to": 420, "strength": 0.45}
//   {"light": "#ffaa5a", "at": [710, 320], "radius": 380, "strength": 0.5, "speed": 0.05}
// A picture can have the field "repeat": "loop" repeats it sideways, "mirror" also mirrors every
// second copy, and "both" repeats it upwards, too. "every" is the distance between the copies if
// they don't lie edge to edge.
// A row can also have "shafts" (sunbeams) and a "vignette" (dark corners), each with "colour" and
// "strength". "motes" is the color of dust in the light. "ground" names the ground that DrawSample
// draws in front of the backdrop.
Baked BakePlace(const Row& row, Sources& sources);

// Art recipe for soft white shapes, to which the game gives a color: {"shape": "spot", …}. The
// shapes are spot, shafts, fade, vignette and white.
Baked BakeLight(const Row& row, Sources& sources);

}  // namespace bake
