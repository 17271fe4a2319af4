#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Sounds and music: cut, levelled, and made mono where they are placed in the world.
//   {"files": [{"file": "wesnoth:sounds/x.wav", "volume": 0.7, "cut": [0.1, 0.8], "mono": "left"}]}
// "mono" is "left" (that channel alone) or "mix". Several files are variants, KEY_1, KEY_2 …
// What else can be done to a file: "pitch" (2: an octave higher and half as long), "fade" (the
// seconds that its end takes to die away), "above" and "below" (what it keeps, in Hz: "below" 400
// makes it deep or far away). A variant can be layered of several files, each with its "at" in
// seconds; it is mono:
//   {"layers": [{"file": "wesnoth:sounds/x.wav"}, {"file": "…", "at": 0.03}], "volume": 0.7}
// The table's shared "folder" says where they go.
Baked BakeSound(const Row& row, Sources& sources);

// {"file": "lato:Lato-Bold.ttf"}: copied to fonts/KEY.ttf.
Baked BakeFont(const Row& row, Sources& sources);

}  // namespace bake
