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

// Writes a picture of tilemaps into a file, a pixel for each unit.
class TilemapToPng : public engine::Component {
 public:
  // Into the folder "POMYIKA" beside what is saved.
  void Export(const std::string& name);

  // What a sprite shows, its colours multiplied by opacity as a texture has them.
  using ReadSprite = std::function<engine::Pixels(const engine::Sprite&)>;
  static engine::Pixels GetCurrentSprite(const engine::Sprite& sprite);
  engine::Pixels WriteTilemapsToTexture(const ReadSprite& read) const;

  static void Describe(engine::Description<TilemapToPng>& d);

 private:
  std::vector<engine::Ref<engine::Tilemap>> tilemaps;
};

}  // namespace game
