#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/picture/text/FontFile.h"

namespace engine {

class Texture;
class World;

// Letters drawn on demand, each at the very size at which it is shown, on textures that all texts
// share. When one is full, another is begun, so that what was built before stays right. One that
// isn't shown for a while goes, with its letters: each size of the window needs others.
class GlyphAtlas {
 public:
  explicit GlyphAtlas(World&);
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

  // To be called whenever everything that is to be seen has been painted.
  void EndPainting();
  std::size_t PageCount() const { return pages.size(); }

 private:
  class Page;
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
  std::vector<std::unique_ptr<Page>> pages;  // the last one is being filled
  // Letters stand in rows, from the left to the right.
  int nextX = 0;
  int rowTop = 0;
  int rowHeight = 0;
};

}  // namespace engine
