/*
 * Draws tilemaps into one picture and saves it as a PNG file. Export lets WriteTilemapsToTexture
 * build the picture, which first finds its size and then blends in the sprite of each cell, shrunk
 * to the cell size. The pixels come from a function that is passed in, so the drawing doesn't
 * depend on textures. Colours stay multiplied by their opacity until the drawing is done, because
 * Blend needs them so.
 */
#include "game/world/tiles/TilemapTools.h"

#include <array>

#include "engine/content/Describe.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(TilemapToPng);

namespace {

constexpr int cellSize = static_cast<int>(engine::Tilemap::cellSize);
using Rgba = std::array<int, 4>;

// Returns where the four bytes of a pixel begin. Rows follow each other from the top: in a picture
// 10 pixels wide, pixel (3, 2) begins at 4 * (2 * 10 + 3) = 92.
std::size_t Index(const engine::Pixels& picture, int x, int y) {
  return 4 * (static_cast<std::size_t>(y) * static_cast<std::size_t>(picture.width) +
              static_cast<std::size_t>(x));
}

// Returns the pixel (x, y) of a sprite that is scaled to the size of a cell. It is the average
// colour of the original pixels that it replaces.
Rgba Shrunk(const engine::Pixels& picture, int x, int y) {
  const int left = x * picture.width / cellSize, top = y * picture.height / cellSize;
  // A sprite smaller than a cell would give empty ranges, and the division below would fail. At
  // least one column and one row are therefore read, and pixels repeat. With cells of 16 pixels, a
  // sprite 32 wide gives columns 6 and 7 for x = 3, and a sprite 8 wide gives column 1 for both x
  // = 2 and x = 3.
  const int right = std::max(left + 1, (x + 1) * picture.width / cellSize);
  const int bottom = std::max(top + 1, (y + 1) * picture.height / cellSize);
  Rgba sum{};
  for (int row = top; row < bottom; ++row) {
    for (int column = left; column < right; ++column) {
      for (std::size_t i = 0; i < 4; ++i) sum[i] += picture.rgba[Index(picture, column, row) + i];
    }
  }
  for (int& channel : sum) channel /= (right - left) * (bottom - top);
  return sum;
}

// Draws a sprite over the picture. (left, bottom) is the position of the sprite's lower left
// corner, relative to the lower left corner of the picture. Parts outside the picture are cut off.
void Blend(engine::Pixels& picture, const engine::Pixels& sprite, int left, int bottom) {
  // GetCurrentSprite returns no pixels for a sprite without a texture. Such a sprite is left out,
  // and the rest of the picture is still drawn.
  if (sprite.rgba.empty()) return;
  // Positions count from the bottom, but rows from the top. With a height of 100 and cells of 16
  // pixels, bottom = 0 gives rows 84 to 99. A negative "top" makes the loop skip the rows above
  // the picture.
  const int top = picture.height - bottom - cellSize;
  for (int y = std::max(0, -top); y < std::min(cellSize, picture.height - top); ++y) {
    for (int x = std::max(0, -left); x < std::min(cellSize, picture.width - left); ++x) {
      const Rgba over = Shrunk(sprite, x, y);
      std::uint8_t* under = &picture.rgba[Index(picture, left + x, top + y)];
      for (std::size_t i = 0; i < 4; ++i) {
        // The colour of the sprite is already multiplied, so only the one below is weakened: 100
        // with opacity 128 over 200 gives 100 + 200 * 127 / 255 = 199. The limit matters only if a
        // colour is greater than its opacity.
        under[i] =
            static_cast<std::uint8_t>(std::min(255, over[i] + under[i] * (255 - over[3]) / 255));
      }
    }
  }
}

// Divides the colours by their opacity. In textures the colours are multiplied by the opacity, in
// image files they aren't.
void Unmultiply(engine::Pixels& picture) {
  for (std::size_t i = 0; i < picture.rgba.size(); i += 4) {
    const int opacity = picture.rgba[i + 3];
    // Pixels with opacity 0 are skipped, as they would cause a division by zero. A colour of 64
    // with opacity 128 becomes 127.
    for (std::size_t c = i; opacity > 0 && c < i + 3; ++c) {
      picture.rgba[c] = static_cast<std::uint8_t>(std::min(255, picture.rgba[c] * 255 / opacity));
    }
  }
}

}  // namespace

engine::Pixels TilemapToPng::GetCurrentSprite(const engine::Sprite& sprite) {
  if (!sprite.texture) {
    engine::LogInfo("TEXTURE IS NULL");
    return {};
  }
  const engine::Vector2 size = sprite.pixels.Size();
  engine::Pixels pixels{static_cast<int>(size.x), static_cast<int>(size.y), {}};
  sprite.texture->Show();
  pixels.rgba =
      sprite.texture->Read(static_cast<int>(sprite.pixels.min.x),
                           static_cast<int>(sprite.pixels.min.y), pixels.width, pixels.height);
  return pixels;
}

engine::Pixels TilemapToPng::WriteTilemapsToTexture(const ReadSprite& read) const {
  engine::Pixels picture;
  engine::Vector2 origin;
  for (const auto& map : tilemaps) {
    map->CompressBounds();
    const engine::CellRange& bounds = map->CellBounds();
    picture.width = std::max(picture.width, (bounds.max.x - bounds.min.x) * cellSize);
    picture.height = std::max(picture.height, (bounds.max.y - bounds.min.y) * cellSize);
    const engine::Vector2 corner = map->CellToWorld(bounds.min);
    origin = {std::min(origin.x, corner.x), std::min(origin.y, corner.y)};
  }
  engine::LogInfo("The picture begins at " + std::to_string(static_cast<int>(origin.x)) + ", " +
                  std::to_string(static_cast<int>(origin.y)));
  // The index of the row after the last one is the size of the whole picture in bytes. The new
  // bytes are 0, so cells without a sprite stay transparent. If the size is 0, Export saves
  // nothing.
  picture.rgba.resize(Index(picture, 0, picture.height));
  // Each sprite is read once, however many cells show it. An empty result is kept too.
  std::map<const engine::Sprite*, engine::Pixels> known;
  // Later tilemaps are drawn over earlier ones, so their order in the list decides what lies in
  // front.
  for (const auto& map : tilemaps) {
    const engine::CellRange& bounds = map->CellBounds();
    for (int x = bounds.min.x; x < bounds.max.x; ++x) {
      for (int y = bounds.min.y; y < bounds.max.y; ++y) {
        const engine::Ref<engine::Sprite> sprite = map->SpriteAt({x, y});
        if (!sprite) continue;
        auto [pixels, isNew] = known.try_emplace(sprite.Get());
        if (isNew) pixels->second = read(*sprite);
        const engine::Vector2 place = map->CellToWorld({x, y});
        Blend(picture, pixels->second, static_cast<int>(place.x) - static_cast<int>(origin.x),
              static_cast<int>(place.y) - static_cast<int>(origin.y));
      }
    }
  }
  return picture;
}

void TilemapToPng::Export(const std::string& name) {
  engine::Pixels picture = WriteTilemapsToTexture(&GetCurrentSprite);
  if (picture.rgba.empty())
    return engine::LogWarning("The tilemaps are empty, so no image was saved");
  Unmultiply(picture);
  const std::filesystem::path folder = SaveSystem::Folder() / "POMYIKA";
  // Only the last part of the name is used, so the file stays in this folder: "maps/forest" is
  // saved as "forest.png".
  const std::filesystem::path file = folder / std::filesystem::path(name + ".png").filename();
  // Errors while the folder or the file is written end up in the log and don't reach the caller.
  try {
    std::filesystem::create_directories(folder);
    engine::WritePng(file, picture);
    engine::LogInfo("Saved " + file.string());
  } catch (const std::exception& error) {
    engine::LogError(std::string("The image can't be saved: ") + error.what());
  }
}

void TilemapToPng::Describe(engine::Description<TilemapToPng>& d) {
  d.Field("tilemaps", &TilemapToPng::tilemaps).Method("Export", &TilemapToPng::Export);
}

}  // namespace game
