#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for sounds and music: cuts them and adjusts their volume. "mono" is necessary for
// stereo files whose sound comes from a position in the world:
//   {"files": [{"file": "wesnoth:sounds/x.wav", "volume": 0.7, "cut": [0.1, 0.8], "mono": "left"}]}
// Several files in the list are variants of one sound, with the names KEY_1, KEY_2 and so on.
// Fields of a file:
//   mono          "left" (only that channel) or "mix"
//   pitch         2 makes the sound an octave higher and half as long
//   fade          the seconds that its end takes to fade out
//   above, below  keeps only the frequencies above or below this one, in Hz. "below": 400 sounds
//                 deep or far away.
// A variant can also be a mix of several files, each with its beginning "at" in seconds. It is
// mono:
//   {"layers": [{"file": "wesnoth:sounds/x.wav"}, {"file": "…", "at": 0.03}], "volume": 0.7}
// The table's shared "folder" names the folder for the results.
Baked BakeSound(const Row& row, Sources& sources);

// Art recipe that copies a font to fonts/KEY.ttf: {"file": "lato:Lato-Bold.ttf"}.
Baked BakeFont(const Row& row, Sources& sources);

}  // namespace bake
