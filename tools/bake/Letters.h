#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe that makes a sprite for each character, white with a dark rim. The game uses them for
// numbers that appear by the dozen, such as damage. Example of a row:
//   {"characters": "0123", "font": "Lato", "weight": 900, "size": 64, "rim": 5, "space": 16}
// The sprite of character C in row KEY has the key KEY/C. KEY/space is as wide as "space" says. The
// pivot lies a little to the right of the character's left edge, at half the height of a capital
// letter.
Baked BakeLetters(const Row& row, Sources& sources);

}  // namespace bake
