#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/graphics/GpuRenderer.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
class Tilemap;
}  // namespace engine

namespace game {

// Exports tilemaps as an image file with one pixel per world unit.
class TilemapToPng : public engine::Component {
 public:
  // Writes the file NAME.png into the folder "POMYIKA", which is in the folder of the save files.
  void Export(const std::string& name);

  // Reads the pixels of a sprite. Their colours are multiplied by their opacity, as in textures.
  using ReadSprite = std::function<engine::Pixels(const engine::Sprite&)>;
  static engine::Pixels GetCurrentSprite(const engine::Sprite& sprite);
  engine::Pixels WriteTilemapsToTexture(const ReadSprite& read) const;

  static void Describe(engine::Description<TilemapToPng>& d);

 private:
  std::vector<engine::Ref<engine::Tilemap>> tilemaps;
};

}  // namespace game
