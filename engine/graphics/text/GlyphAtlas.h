#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/text/FontFile.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;
class World;

// Draws letters when they are first needed, each in exactly the size in which it is shown, and
// keeps them on textures (pages) that all texts share. When a page is full, another one is added,
// so that the letters in existing draw lists stay valid.
//
// A page that hasn't been shown for a while is deleted with its letters. Otherwise each new size of
// the window would take up more memory.
class GlyphAtlas {
 public:
  explicit GlyphAtlas(World&);
  ~GlyphAtlas();
  // The atlas of the current World. The first call creates it.
  static GlyphAtlas& Current();

  struct Picture {
    Ref<Texture> texture;  // null if there is nothing to see, as for a space
    Rect uv;               // "min" is the upper left corner
    Vector2 size;          // in pixels
    Vector2 corner;        // from the letter's origin to the upper left corner; y goes up
  };
  const Picture& Find(const FontFile& file, const GlyphShape& shape);
  // A white pixel, for painting lines. It lies on the page with the newest letters, so that these
  // and the lines can share a draw call.
  Picture White();

  // Call this at the end of each frame, when everything has been painted. Deletes pages that
  // haven't been shown for a while.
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
  // The next free position on the last page. Letters are placed in rows, from left to right.
  int nextX = 0;
  int rowTop = 0;
  int rowHeight = 0;
};

}  // namespace engine
