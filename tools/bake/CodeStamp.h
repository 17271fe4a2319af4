#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace bake {

// A short number for a text; equal texts have equal ones. Goes on from `seed`.
std::uint64_t Stamp(std::string_view text, std::uint64_t seed = 14695981039346656037u);

// Stands for a source file of this tool and all that its includes lead to (with NAME.h also
// NAME.cpp), so that changing a recipe bakes again what that recipe made, and nothing else.
// Recipe.h doesn't count, for all include it: a recipe includes itself what it works with.
std::uint64_t CodeStamp(const std::filesystem::path& toolFolder, const std::string& file);

}  // namespace bake
