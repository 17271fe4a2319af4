#include "engine/canvas/Image.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Texture.h"

namespace engine {
ENGINE_CLASS(Image);

void Image::Describe(Description<Image>& d) {
  d.Base<Graphic>()
      .Property("sprite", &Image::Sprite, &Image::SetSprite)
      .Property("kind", &Image::Kind, &Image::SetKind)
      .Property("fillAmount", &Image::FillAmount, &Image::SetFillAmount)
      .Field("fillMethod", &Image::fillMethod)
      .Field("fillReversed", &Image::fillReversed)
      .Field("round", &Image::round)
      .Field("hitThreshold", &Image::hitThreshold)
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
  // This comparison also turns NaN into 0.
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
  bool pie = kind == ImageKind::Filled && fillMethod == FillMethod::Radial && fillAmount < 1;
  if (pie || round) return PaintPie(painting, rect, uv, pie ? fillAmount : 1);

  engine::Rect part{{0, 0}, {1, 1}};
  if (kind == ImageKind::Filled) {
    float from = fillReversed ? 1 - fillAmount : 0;
    float to = fillReversed ? 1 : fillAmount;
    if (fillMethod == FillMethod::Horizontal) part = {{from, 0}, {to, 1}};
    if (fillMethod == FillMethod::Vertical) part = {{0, from}, {1, to}};
  }
  SpriteFit fit = kind == ImageKind::Sliced  ? SpriteFit::Sliced
                  : kind == ImageKind::Tiled ? SpriteFit::Tiled
                                             : SpriteFit::Simple;
  PaintSprite(painting.list, sprite, fit, rect, painting.toScreen,
              Color().WithAlpha(Alpha() * painting.alpha), nullptr, part);
}

bool Image::IsHitAt(Vector2 point) {
  if (hitThreshold <= 0 || !sprite || !sprite->texture) return true;
  // Paint the image into a temporary list and find the triangle under the point. The triangle's
  // texture coordinates tell which pixel of the sprite is shown there. This works for all kinds of
  // images.
  DrawList shape;
  Paint({shape, {}});
  auto vertices = shape.Vertices();
  auto indices = shape.Indices();
  for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
    const Vertex& a = vertices[indices[i]];
    const Vertex& b = vertices[indices[i + 1]];
    const Vertex& c = vertices[indices[i + 2]];
    // A transform whose origin is the corner "a", and whose axes are the edges from "a" to "b" and
    // to "c".
    Transform2D triangle{b.position - a.position, c.position - a.position, a.position};
    if (Cross(triangle.x, triangle.y) == 0) continue;
    Vector2 part = triangle.ToLocal(point);
    constexpr float rounding = 1e-4f;
    if (std::min(part.x, part.y) < -rounding || part.x + part.y > 1 + rounding) continue;
    Vector2 uv = a.uv + (b.uv - a.uv) * part.x + (c.uv - a.uv) * part.y;
    const Texture& texture = *sprite->texture;
    auto pixel = [](float share, int size) {
      return std::clamp(static_cast<int>(share * static_cast<float>(size)), 0, size - 1);
    };
    return texture.OpacityAt(pixel(uv.x, texture.Width()), pixel(uv.y, texture.Height())) >=
           hitThreshold;
  }
  return false;
}

// For radial fills and round images. Paints triangles from the center to the outline, clockwise
// from the top to where the fill ends.
void Image::PaintPie(const Painting& painting, const engine::Rect& rect, const engine::Rect& uv,
                     float amount) const {
  if (amount <= 0) return;
  std::vector<Vertex> corners;
  Vertex vertex;
  vertex.SetColor(Color().WithAlpha(Alpha() * painting.alpha));
  // Adds a corner. Its coordinates go from (-1, -1) at the lower left of the rectangle to (1, 1).
  auto add = [&](Vector2 at) {
    if (fillReversed) at.x = -at.x;
    Vector2 part = at * 0.5f + Vector2{0.5f, 0.5f};
    vertex.position = painting.toScreen.Point(rect.min + rect.Size() * part);
    vertex.uv = uv.min + (uv.max - uv.min) * part;
    corners.push_back(vertex);
  };
  add({0, 0});
  add({0, 1});
  auto direction = [](float turn) {
    float angle = turn * 360 * degreesToRadians;
    return Vector2{std::sin(angle), std::cos(angle)};
  };
  if (round) {
    constexpr int steps = 48;
    for (int i = 1; static_cast<float>(i) < amount * steps; ++i) {
      add(direction(static_cast<float>(i) / steps));
    }
    add(direction(amount));
  } else {
    constexpr Vector2 outline[] = {{1, 1}, {1, -1}, {-1, -1}, {-1, 1}};
    for (int i = 0; i < 4 && amount > 0.125f + 0.25f * static_cast<float>(i); ++i) {
      add(outline[i]);
    }
    Vector2 end = direction(amount);
    add(end / std::max(std::abs(end.x), std::abs(end.y)));
  }

  std::vector<std::uint32_t> order;
  for (std::uint32_t i = 2; i < corners.size(); ++i) order.insert(order.end(), {0, i - 1, i});
  painting.list.Add(sprite ? sprite->texture : nullptr, nullptr, corners, order);
}

}  // namespace engine
