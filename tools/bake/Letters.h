#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Sprites of single characters, white with a dark rim, to write numbers with that pop up by the
// dozen: {"characters": "0123", "font": "Lato", "weight": 900, "size": 64, "rim": 5, "space": 16}.
// Character C of row KEY is KEY/C; KEY/space is as wide as "space" says. Each stands with its left
// edge a little left of its pivot, and the middle of a capital at its height.
Baked BakeLetters(const Row& row, Sources& sources);

}  // namespace bake
