#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace bake {

// Returns a checksum of a text. For a common checksum of several texts, call this for each of them,
// and pass the result of the previous call as `seed`.
std::uint64_t Stamp(std::string_view text, std::uint64_t seed = 14695981039346656037u);

// Returns a checksum of a source file of this program and of all files that it includes, directly
// or indirectly. If NAME.h is one of them, NAME.cpp counts, too. When the checksum of a recipe's
// source file changes, all art made by this recipe is made again.
//
// Recipe.h doesn't count, because all recipes include it. So a recipe must itself include
// everything that it uses, and not rely on what Recipe.h includes.
std::uint64_t CodeStamp(const std::filesystem::path& toolFolder, const std::string& file);

}  // namespace bake
