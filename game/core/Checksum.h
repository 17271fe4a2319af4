#pragma once

#include <string>
#include <string_view>

namespace game {

// The checksum of a saved record, which is the last field of its JSON. It finds damage that leaves
// valid JSON, such as a changed number or a missing list. Texts from old versions of the game have
// no checksum.
enum class Checksum { None, Whole, Broken };

std::string WithChecksum(std::string text);
// Removes the checksum from the text. Returns whether there was one, and whether it was right.
Checksum TakeChecksum(std::string& text);
// Returns a checksum by which two texts can be compared. If the text already ends with a checksum,
// returns that one, which is faster than computing it.
std::string ChecksumOf(std::string_view text);

}  // namespace game
