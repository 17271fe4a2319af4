#pragma once

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/picture/text/FontFile.h"

namespace engine {

class Texture;
class World;

// Letters drawn on demand, each at the very size at which it is shown, on textures that all texts
// share. When one is full, another is begun, so that what was built before stays right.
class GlyphAtlas {
 public:
  explicit GlyphAtlas(World&) {}
  ~GlyphAtlas();
  // That of the running world.
  static GlyphAtlas& Current();

  struct Picture {
    Ref<Texture> texture;  // none for a blank
    Rect uv;               // its minimum is the upper left
    Vector2 size;          // in pixels
    Vector2 corner;        // from the letter's origin to the upper left, y up
  };
  const Picture& Find(const FontFile& file, const GlyphShape& shape);
  // One white point, for lines, on the texture that is filled now.
  Picture White();

  std::span<const std::unique_ptr<Texture>> Pages() const { return pages; }

 private:
  struct Key {
    const FontFile* file;
    GlyphShape shape;
    bool operator==(const Key&) const = default;
  };
  struct Hash {
    std::size_t operator()(const Key& key) const;
  };

  Rect Place(int width, int height);

  std::unordered_map<Key, Picture, Hash> pictures;
  std::vector<std::unique_ptr<Texture>> pages;
  // Letters stand in rows, from the left to the right.
  int nextX = 0;
  int rowTop = 0;
  int rowHeight = 0;
};

}  // namespace engine
