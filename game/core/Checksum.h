#pragma once

#include <string>
#include <string_view>

namespace game {

// A last field in a saved record that tells whether the text is as it was written. Damage often
// leaves sound JSON, with another number or without a list. Texts from older games have none.
enum class Checksum { None, Whole, Broken };

std::string WithChecksum(std::string text);
// Takes the seal away, and tells how it was.
Checksum TakeChecksum(std::string& text);
// Tells two texts apart. Quick for a sealed one, which has it written on it.
std::string ChecksumOf(std::string_view text);

}  // namespace game
