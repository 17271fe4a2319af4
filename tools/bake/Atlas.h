#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

#include "tools/bake/Recipe.h"

namespace bake {

// A sprite as it lies on a page of an atlas: trimmed, with four bytes per pixel, and with its
// colors multiplied by the opacity. It is surrounded by a rim of one pixel, so that the texture
// filter doesn't mix the sprite's edges with its neighbours on the page.
struct Cell {
  static constexpr int rim = 1;

  std::string key;
  int width = 0, height = 0;         // without the rim
  std::vector<std::uint8_t> pixels;  // with the rim, rows from the top down
  float pivotX = 0, pivotY = 0;      // from the lower left, without the rim
  std::optional<Border> border;
  float pixelsPerUnit = 4;
};

Cell MakeCell(const Sprite& sprite);

// The atlas NAME consists of NAME.json, which lists the sprites, and of the pages NAME_0.png,
// NAME_1.png and so on in the same folder.
void WriteAtlas(const std::filesystem::path& folder, const std::string& name,
                std::vector<Cell> cells);
std::vector<Cell> ReadAtlas(const std::filesystem::path& folder, const std::string& name);
void RemoveAtlas(const std::filesystem::path& folder, const std::string& name);

}  // namespace bake
