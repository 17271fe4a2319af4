#pragma once

#include <filesystem>

#include "engine/picture/Painter.h"

namespace engine {

// Throws std::runtime_error with the file's name. Colours come as the file has them.
Pixels ReadPng(const std::filesystem::path& path);
// Only looks at the file's head: no pixels.
Pixels ReadPngSize(const std::filesystem::path& path);
void WritePng(const std::filesystem::path& path, const Pixels& pixels);

}  // namespace engine
