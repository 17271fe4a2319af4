#pragma once

#include <filesystem>

#include "engine/graphics/GpuRenderer.h"

namespace engine {

// Throws std::runtime_error, with the file's name, if the file can't be read. Returns colours as
// they are in the file: those of atlases are premultiplied.
Pixels ReadPng(const std::filesystem::path& path);
// Reads only width and height, and leaves the pixels empty. Throws like ReadPng.
Pixels ReadPngSize(const std::filesystem::path& path);
void WritePng(const std::filesystem::path& path, const Pixels& pixels);

}  // namespace engine
