#include "engine/canvas/Image.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/picture/DrawList.h"
#include "engine/picture/Texture.h"

namespace engine {
namespace {

// A part of the rectangle along one axis, and the part of the texture that it shows.
struct Span {
  float from, to;
  float uvFrom, uvTo;
};
using Spans = std::vector<Span>;

// Borders keep their size until there is no room for both.
Spans Slice(const Span& whole, float before, float after, float spriteSize) {
  float size = whole.to - whole.from;
  float shrink = before + after > size ? size / (before + after) : 1;
  float a = whole.from + before * shrink;
  float b = whole.to - after * shrink;
  float uvPerUnit = (whole.uvTo - whole.uvFrom) / spriteSize;
  float uvA = whole.uvFrom + before * uvPerUnit;
  float uvB = whole.uvTo - after * uvPerUnit;
  return {{whole.from, a, whole.uvFrom, uvA}, {a, b, uvA, uvB}, {b, whole.to, uvB, whole.uvTo}};
}

Spans Tile(const Span& whole, float spriteSize) {
  Spans spans;
  auto count = static_cast<int>(std::ceil((whole.to - whole.from) / spriteSize));
  for (int i = 0; i < count; ++i) {
    float from = whole.from + static_cast<float>(i) * spriteSize;
    float to = std::min(from + spriteSize, whole.to);
    float part = (to - from) / spriteSize;
    spans.push_back({from, to, whole.uvFrom, std::lerp(whole.uvFrom, whole.uvTo, part)});
  }
  return spans;
}

Span Fill(const Span& whole, float amount, bool reversed) {
  float from = reversed ? 1 - amount : 0;
  float to = reversed ? 1 : amount;
  return {std::lerp(whole.from, whole.to, from), std::lerp(whole.from, whole.to, to),
          std::lerp(whole.uvFrom, whole.uvTo, from), std::lerp(whole.uvFrom, whole.uvTo, to)};
}

// Of a sprite in its texture: the lower left, then the upper right.
Rect TexturePart(const Sprite& sprite) {
  if (!sprite.texture) return {};
  float width = static_cast<float>(sprite.texture->Width());
  float height = static_cast<float>(sprite.texture->Height());
  const Rect& part = sprite.pixels;
  return {{part.min.x / width, part.max.y / height}, {part.max.x / width, part.min.y / height}};
}

}  // namespace

ENGINE_CLASS(Image);

void Image::Describe(Description<Image>& d) {
  d.Base<Graphic>()
      .Property("sprite", &Image::Sprite, &Image::SetSprite)
      .Property("kind", &Image::Kind, &Image::SetKind)
      .Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount)
      .Field("fillMethod", &Image::fillMethod)
      .Field("fillReversed", &Image::fillReversed)
      .Method("SetSprite", &Image::SetSprite)
      .Method("SetFillAmount", &Image::SetFillAmount);
}

void Image::SetSprite(Ref<engine::Sprite> newSprite) {
  if (sprite == newSprite) return;
  sprite = newSprite;
  MarkPainting();
}

void Image::SetKind(ImageKind newKind) {
  kind = newKind;
  MarkPainting();
}

void Image::SetFillAmount(float amount) {
  // Also what is no number ends up in the range.
  amount = amount > 0 ? std::min(amount, 1.0f) : 0.0f;
  if (fillAmount == amount) return;
  fillAmount = amount;
  MarkPainting();
}

void Image::SetFillMethod(FillMethod method) {
  fillMethod = method;
  MarkPainting();
}

void Image::SetFillReversed(bool reversed) {
  fillReversed = reversed;
  MarkPainting();
}

void Image::Paint(const Painting& painting) {
  engine::Rect rect = Rect().LocalRect();
  engine::Rect uv = sprite ? TexturePart(*sprite) : engine::Rect{};
  if (rect.Width() <= 0 || rect.Height() <= 0) return;
  if (kind == ImageKind::Filled && fillMethod == FillMethod::Radial && fillAmount < 1) {
    return PaintPie(painting, rect, uv);
  }

  Span column{rect.min.x, rect.max.x, uv.min.x, uv.max.x};
  Span row{rect.min.y, rect.max.y, uv.min.y, uv.max.y};
  Spans columns{column};
  Spans rows{row};
  Vector2 size = sprite ? sprite->Size() : Vector2{};
  if (size.x > 0 && size.y > 0 && kind == ImageKind::Sliced) {
    const auto& border = sprite->border;
    float unit = 1 / sprite->pixelsPerUnit;
    columns = Slice(column, border.left * unit, border.right * unit, size.x);
    rows = Slice(row, border.bottom * unit, border.top * unit, size.y);
  } else if (size.x > 0 && size.y > 0 && kind == ImageKind::Tiled) {
    columns = Tile(column, size.x);
    rows = Tile(row, size.y);
  } else if (kind == ImageKind::Filled && fillMethod == FillMethod::Horizontal) {
    columns = {Fill(column, fillAmount, fillReversed)};
  } else if (kind == ImageKind::Filled && fillMethod == FillMethod::Vertical) {
    rows = {Fill(row, fillAmount, fillReversed)};
  }

  Vertex vertex;
  vertex.SetColor(Color().WithAlpha(Alpha() * painting.alpha));
  auto corner = [&](float x, float y, float u, float v) {
    vertex.position = painting.toScreen.Point({x, y});
    vertex.uv = {u, v};
    return vertex;
  };
  Ref<Texture> texture = sprite ? sprite->texture : nullptr;
  for (const Span& y : rows) {
    for (const Span& x : columns) {
      if (x.from >= x.to || y.from >= y.to) continue;
      painting.list.AddQuad(
          texture, nullptr,
          {corner(x.from, y.from, x.uvFrom, y.uvFrom), corner(x.to, y.from, x.uvTo, y.uvFrom),
           corner(x.to, y.to, x.uvTo, y.uvTo), corner(x.from, y.to, x.uvFrom, y.uvTo)});
    }
  }
}

// A fan around the centre, along the outline from the top to where the fill ends.
void Image::PaintPie(const Painting& painting, const engine::Rect& rect,
                     const engine::Rect& uv) const {
  if (fillAmount <= 0) return;
  std::vector<Vertex> corners;
  Vertex vertex;
  vertex.SetColor(Color().WithAlpha(Alpha() * painting.alpha));
  // From (-1, -1) to (1, 1) over the rectangle.
  auto add = [&](Vector2 at) {
    if (fillReversed) at.x = -at.x;
    Vector2 part = at * 0.5f + Vector2{0.5f, 0.5f};
    vertex.position = painting.toScreen.Point(rect.min + rect.Size() * part);
    vertex.uv = uv.min + (uv.max - uv.min) * part;
    corners.push_back(vertex);
  };
  add({0, 0});
  add({0, 1});
  constexpr Vector2 outline[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
  for (int i = 0; i < 4 && fillAmount > 0.125f + 0.25f * static_cast<float>(i); ++i) {
    add(outline[i]);
  }
  float angle = fillAmount * 360 * degreesToRadians;
  Vector2 end{std::sin(angle), std::cos(angle)};
  add(end / std::max(std::abs(end.x), std::abs(end.y)));

  std::vector<std::uint32_t> order;
  for (std::uint32_t i = 2; i < corners.size(); ++i) order.insert(order.end(), {0, i - 1, i});
  painting.list.Add(sprite ? sprite->texture : nullptr, nullptr, corners, order);
}

}  // namespace engine
