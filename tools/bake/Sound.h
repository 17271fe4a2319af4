#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Sounds and music: cut, levelled, and made mono where they are placed in the world.
//   {"files": [{"file": "wesnoth:sounds/x.wav", "volume": 0.7, "cut": [0.1, 0.8], "mono": "left"}],
//    "pitch": [0.9, 1.1], "loop": true}
// "mono" is "left" (that channel alone) or "mix". Several files are variants, KEY_1, KEY_2 …
// The table's shared "folder" says where they go. Pitch and loop are facts for the game.
Baked BakeSound(const Row& row, Sources& sources);

// {"file": "lato:Lato-Bold.ttf"}: copied to fonts/KEY.ttf.
Baked BakeFont(const Row& row, Sources& sources);

}  // namespace bake
