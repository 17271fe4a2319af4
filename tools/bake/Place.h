#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Makes the backdrop of a location. content/places/KEY.json is the template that the game attaches
// to its camera, and places/KEY.json has the same data for samples (see Look.h). "layers" lists
// pictures, veils and lights from back to front. Positions are in pixels from the upper left of a
// screen of 1280 × 720, while the surface of the ground is at y = 512:
//   {"name": "hills", "picture": {…a drawing…}, "at": [-130, 262], "speed": 0.15, "repeat": "loop"}
//   {"veil": "#e6e2cc", "from": 120, "to": 420, "strength": 0.45}
//   {"light": "#ffaa5a", "at": [710, 320], "radius": 380, "strength": 0.5, "speed": 0.05}
// A picture can have the member "repeat": "mirror", "loop" or "both" (repeats upwards, too).
// "every" is the distance between the copies if they don't lie edge to edge.
// A row can also have "shafts" of light and a "vignette", each with "colour" and "strength",
// "motes" (the color of dust in the light), and "ground" (the ground in samples).
Baked BakePlace(const Row& row, Sources& sources);

// Makes soft white shapes, which the game tints: {"shape": "spot", …}. The shapes are spot, shafts,
// fade, vignette and white.
Baked BakeLight(const Row& row, Sources& sources);

}  // namespace bake
