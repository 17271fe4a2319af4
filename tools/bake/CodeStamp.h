#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace bake {

// A checksum of a text. To get a common checksum of several texts, pass the one of the text before
// as `seed`.
std::uint64_t Stamp(std::string_view text, std::uint64_t seed = 14695981039346656037u);

// A checksum of a source file of this tool and of all that it includes, directly or indirectly (for
// NAME.h also of NAME.cpp). So a change to a recipe bakes exactly those rows again that the recipe
// has made. Recipe.h doesn't count, because all recipes include it. Each recipe has to include what
// it uses by itself.
std::uint64_t CodeStamp(const std::filesystem::path& toolFolder, const std::string& file);

}  // namespace bake
