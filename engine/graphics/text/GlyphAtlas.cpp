/*
 * Draws each letter on demand into shared textures and remembers where it lies. Find looks in a
 * map first; on a miss it has the font file draw the shape, lets Place reserve room on the last
 * page, and writes the pixels there. Earlier pages are not filled any further, but stay while they
 * are shown. EndPainting has to run once per frame, because it measures a page's age by counting
 * its own calls.
 */
#include "engine/graphics/text/GlyphAtlas.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Texture.h"
#include "engine/time/World.h"

namespace engine {

namespace {

constexpr int pageSize = 1024;
// Free pixels between letters, so that a scaled letter doesn't show parts of its neighbour.
constexpr int gap = 1;

}  // namespace

// A texture with letters. GpuRenderer calls BeforeShown whenever it paints the texture, so the page
// knows how long it hasn't been shown.
class GlyphAtlas::Page : public IPixelSource {
 public:
  void BeforeShown() override { unseen = 0; }

  Texture texture{pageSize, pageSize, Texture::Filter::Smooth, this};
  int unseen = 0;  // frames since the page was last shown
};

GlyphAtlas::GlyphAtlas(World&) {}
GlyphAtlas::~GlyphAtlas() = default;

GlyphAtlas& GlyphAtlas::Current() {
  World& world = World::Current();
  GlyphAtlas* atlas = world.Find<GlyphAtlas>();
  return atlas ? *atlas : world.Add<GlyphAtlas>();
}

std::size_t GlyphAtlas::Hash::operator()(const Key& key) const {
  std::size_t hash = std::hash<const void*>()(key.file);
  auto mix = [&hash](std::size_t value) {
    hash = (hash ^ value) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 32;
  };
  mix(key.shape.glyph);
  mix(std::hash<float>()(key.shape.pixels));
  mix(std::hash<float>()(key.shape.outline));
  mix(std::hash<float>()(key.shape.shift) + key.shape.thickened + 2 * key.shape.slanted);
  return hash;
}

Rect GlyphAtlas::Place(int width, int height) {
  // With nextX at 950, a letter 100 wide would need 1051 pixels, so it starts a new row below the
  // tallest letter of this one.
  if (nextX + width + gap > pageSize) {
    nextX = gap;
    rowTop += rowHeight + gap;
    rowHeight = 0;
  }
  if (pages.empty() || rowTop + height + gap > pageSize) {
    pages.push_back(std::make_unique<Page>());
    std::vector<std::uint8_t> blank(pageSize * pageSize * 4, 0);
    std::fill_n(blank.begin(), 4, 255);  // the white pixel that White() returns
    pages.back()->texture.Write(blank);
    // The first row starts at x = 2, clear of the white pixel at (0, 0).
    nextX = 1 + gap;
    rowTop = gap;
    rowHeight = 0;
  }
  Vector2 corner{static_cast<float>(nextX), static_cast<float>(rowTop)};
  nextX += width + gap;
  rowHeight = std::max(rowHeight, height);
  return {corner, corner + Vector2{static_cast<float>(width), static_cast<float>(height)}};
}

const GlyphAtlas::Picture& GlyphAtlas::Find(const FontFile& file, const GlyphShape& shape) {
  // The empty picture enters the map before drawing, so a space or a letter too large for a page
  // is remembered as invisible and not drawn again.
  auto [known, isNew] = pictures.try_emplace({&file, shape});
  Picture& picture = known->second;
  if (!isNew) return picture;

  GlyphBitmap bitmap = file.Draw(shape);
  if (bitmap.width == 0 || bitmap.width + 2 * gap > pageSize ||
      bitmap.height + 2 * gap > pageSize) {
    return picture;
  }
  Rect place = Place(bitmap.width, bitmap.height);
  std::vector<std::uint8_t> pixels;
  pixels.reserve(bitmap.coverage.size() * 4);
  for (std::uint8_t covered : bitmap.coverage) pixels.insert(pixels.end(), 4, covered);
  Texture& page = pages.back()->texture;
  page.Write(static_cast<int>(place.min.x), static_cast<int>(place.min.y), bitmap.width,
             bitmap.height, pixels);
  picture.texture = &page;
  picture.uv = {place.min / pageSize, place.max / pageSize};
  picture.size = place.Size();
  picture.corner = {static_cast<float>(bitmap.left), static_cast<float>(bitmap.top)};
  return picture;
}

GlyphAtlas::Picture GlyphAtlas::White() {
  if (pages.empty()) Place(0, 0);
  // Both corners of uv are the centre of pixel (0, 0), so a quad of any size reads only white,
  // without blending in its neighbours.
  Vector2 middle = Vector2{0.5f, 0.5f} / pageSize;
  return {&pages.back()->texture, {middle, middle}, {1, 1}, {}};
}

void GlyphAtlas::EndPainting() {
  constexpr int maxUnseenFrames = 600;  // ten seconds at 60 frames per second
  if (pages.empty()) return;
  auto isOld = [this](const std::unique_ptr<Page>& page) {
    // The last page ages too, but is kept because Place still fills it. Other pages go at the
    // 601st call in a row without being shown.
    return ++page->unseen > maxUnseenFrames && page != pages.back();
  };
  if (std::erase_if(pages, isOld) == 0) return;
  // Must come after the pages are deleted: the pictures to forget are recognised by their
  // destroyed texture.
  std::erase_if(pictures, [](const auto& each) { return each.second.texture.IsDestroyed(); });
}

}  // namespace engine
