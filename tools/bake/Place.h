#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// The backdrop of a place, back to front: content/places/KEY.json is the template that the game
// hangs on its camera, places/KEY.json says the same to samples. Layers are written as they lie on
// a screen of 1280 × 720 pixels, from its upper left, while the camera stands where the ground's
// surface is at y = 512:
//   {"name": "hills", "picture": {…a drawing…}, "at": [-130, 262], "speed": 0.15, "repeat": "loop"}
//   {"veil": "#e6e2cc", "from": 120, "to": 420, "strength": 0.45}
//   {"light": "#ffaa5a", "at": [710, 320], "radius": 380, "strength": 0.5, "speed": 0.05}
// A picture's "repeat" is "mirror", "loop", "both" (loops upwards too) or left out; "every" is how
// far apart the repeated ones stand, if not edge to edge.
// Besides, a row can have "shafts" of light and a "vignette", each with "colour" and "strength",
// "motes" (the colour of dust in the light) and the "ground" that samples show.
Baked BakePlace(const Row& row, Sources& sources);

// Soft white shapes to be tinted: spot, shafts, fade, vignette, white. {"shape": "spot", …}
Baked BakeLight(const Row& row, Sources& sources);

}  // namespace bake
