#pragma once

#include <cstdint>
#include <filesystem>
#include <vector>

namespace bake {

// A picture as in a PNG file: four bytes per pixel, and rows from the top down.
struct RawImage {
  int width = 0, height = 0;
  std::vector<std::uint8_t> rgba;
};

RawImage ReadPng(const std::filesystem::path& path);
void WritePng(const std::filesystem::path& path, const RawImage& image);

}  // namespace bake
