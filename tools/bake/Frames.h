#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace bake {

// Names of pictures that follow one another: "wolf, wolf-run{2-4}" means wolf, wolf-run2, wolf-run3
// and wolf-run4. Throws an error when there is nothing in it or a brace is open.
std::vector<std::string> ExpandFrames(std::string_view list);

}  // namespace bake
