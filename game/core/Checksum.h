#pragma once

#include <string>
#include <string_view>

namespace game {

// The checksum of a saved record, which is the last field of its JSON. It finds damage that leaves
// valid JSON, such as a changed number or a missing list. Texts from old versions of the game have
// no checksum.
enum class Checksum { None, Whole, Broken };

std::string WithChecksum(std::string text);
// Removes the checksum from the text, and returns whether it was right.
Checksum TakeChecksum(std::string& text);
// Returns a value that tells two texts apart. Fast for a text with a checksum, because that one is
// used.
std::string ChecksumOf(std::string_view text);

}  // namespace game
