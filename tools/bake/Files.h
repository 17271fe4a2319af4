#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace bake {

// ReadFile and WriteFile throw std::runtime_error with the file's path when they fail.
std::string ReadFile(const std::filesystem::path& path);

// Creates the folder if necessary. Never leaves an unfinished file: the text is written under
// another name, and the file is then renamed.
void WriteFile(const std::filesystem::path& path, std::string_view bytes);

}  // namespace bake
