#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace bake {

// Expands a list of file names: "wolf, wolf-run{2-4}" means wolf, wolf-run2, wolf-run3 and
// wolf-run4. Throws an error when the list is empty or a range is wrong.
std::vector<std::string> ExpandFrames(std::string_view list);

}  // namespace bake
