/*
 * Turns a sprite in a rectangle into quadrilaterals for a DrawList. The rectangle is split along
 * each axis separately into spans, which pair positions with texture coordinates, and each row is
 * then combined with each column. Slice and Repeated make the spans for Sliced and Tiled; a
 * stretched sprite needs one span per axis, which Cut reduces to the wanted part.
 */
#include "engine/graphics/PaintSprite.h"

#include "engine/graphics/DrawList.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"

namespace engine {
namespace {

// A part of the painted rectangle along one axis (from, to), and the part of the texture that is
// shown there (uvFrom, uvTo).
struct Span {
  float from, to;
  float uvFrom, uvTo;
};
using Spans = std::vector<Span>;

// Splits a span into border, middle and border. The borders keep their size unless the span is
// shorter than both together.
Spans Slice(const Span& whole, float before, float after, float spriteSize) {
  float size = whole.to - whole.from;
  // With borders of 10 and 10 in a length of 10, shrink is 0.5 and the middle is empty. The
  // texture coordinates below aren't shrunk, so the whole border stays visible, but squeezed.
  float shrink = before + after > size ? size / (before + after) : 1;
  float a = whole.from + before * shrink;
  float b = whole.to - after * shrink;
  float uvPerUnit = (whole.uvTo - whole.uvFrom) / spriteSize;
  float uvA = whole.uvFrom + before * uvPerUnit;
  float uvB = whole.uvTo - after * uvPerUnit;
  return {{whole.from, a, whole.uvFrom, uvA}, {a, b, uvA, uvB}, {b, whole.to, uvB, whole.uvTo}};
}

Spans Repeated(const Span& whole, float spriteSize) {
  Spans spans;
  auto count = static_cast<int>(std::ceil((whole.to - whole.from) / spriteSize));
  for (int i = 0; i < count; ++i) {
    float from = whole.from + static_cast<float>(i) * spriteSize;
    float to = std::min(from + spriteSize, whole.to);
    // The last tile is cut off, not squeezed: a length of 25 with tiles of 10 gives 10, 10 and 5,
    // and the last one shows half of the sprite.
    float share = (to - from) / spriteSize;
    spans.push_back({from, to, whole.uvFrom, std::lerp(whole.uvFrom, whole.uvTo, share)});
  }
  return spans;
}

Span Cut(const Span& whole, float from, float to) {
  return {std::lerp(whole.from, whole.to, from), std::lerp(whole.from, whole.to, to),
          std::lerp(whole.uvFrom, whole.uvTo, from), std::lerp(whole.uvFrom, whole.uvTo, to)};
}

}  // namespace

Rect TexturePart(const Sprite& sprite) {
  if (!sprite.texture) return {};
  auto width = static_cast<float>(sprite.texture->Width());
  auto height = static_cast<float>(sprite.texture->Height());
  const Rect& part = sprite.pixels;
  // Pixel rows 16 to 32 of a texture 64 pixels high give min.y = 0.5 and max.y = 0.25.
  return {{part.min.x / width, part.max.y / height}, {part.max.x / width, part.min.y / height}};
}

void PaintSprite(DrawList& list, Ref<Sprite> sprite, SpriteFit fit, const Rect& rect,
                 const Transform2D& place, const Color& color, Ref<Material> material,
                 const Rect& part) {
  if (rect.Width() <= 0 || rect.Height() <= 0) return;
  Rect uv = sprite ? TexturePart(*sprite) : Rect{};
  Span column{rect.min.x, rect.max.x, uv.min.x, uv.max.x};
  Span row{rect.min.y, rect.max.y, uv.min.y, uv.max.y};
  Vector2 size = sprite ? sprite->Size() : Vector2{};
  // A null sprite has size 0 here and is stretched too. So the code for Sliced and Tiled can use
  // the sprite and divide by its size.
  bool stretches = fit == SpriteFit::Simple || size.x <= 0 || size.y <= 0;

  Vertex vertex;
  vertex.SetColor(color);
  auto corner = [&](float x, float y, float u, float v) {
    vertex.position = place.Point({x, y});
    vertex.uv = {u, v};
    return vertex;
  };
  Ref<Texture> texture = sprite ? sprite->texture : nullptr;
  auto paint = [&](const Span& x, const Span& y) {
    // Skips empty spans, such as a border of width 0.
    if (x.from >= x.to || y.from >= y.to) return;
    list.AddQuad(
        texture, material,
        {corner(x.from, y.from, x.uvFrom, y.uvFrom), corner(x.to, y.from, x.uvTo, y.uvFrom),
         corner(x.to, y.to, x.uvTo, y.uvTo), corner(x.from, y.to, x.uvFrom, y.uvTo)});
  };
  if (stretches)
    return paint(Cut(column, part.min.x, part.max.x), Cut(row, part.min.y, part.max.y));

  Spans columns;
  Spans rows;
  if (fit == SpriteFit::Sliced) {
    float unit = 1 / sprite->pixelsPerUnit;
    columns = Slice(column, sprite->border.left * unit, sprite->border.right * unit, size.x);
    rows = Slice(row, sprite->border.bottom * unit, sprite->border.top * unit, size.y);
  } else {
    columns = Repeated(column, size.x);
    rows = Repeated(row, size.y);
  }
  for (const Span& y : rows) {
    for (const Span& x : columns) paint(x, y);
  }
}

}  // namespace engine
