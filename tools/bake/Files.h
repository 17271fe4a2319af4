#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace bake {

// Both throw std::runtime_error with the path when it can't be done.
std::string ReadFile(const std::filesystem::path& path);

// Makes the folder when needed. The file is whole or not there: it is written beside its place and
// then renamed.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace bake
