/*
 * Paints one sprite, unless it is missing or its colour is fully transparent, and tells how much
 * room it takes. LocalBounds applies fit, size and flips. WorldBounds and Paint both place its
 * result with DrawnTransform, so that the area tested for visibility matches what is drawn.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/content/Describe.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

namespace engine {

ENGINE_CLASS(SpriteRenderer);

void SpriteRenderer::Describe(Description<SpriteRenderer>& description) {
  description.Base<Renderer>()
      .Field("sprite", &SpriteRenderer::sprite)
      .Field("color", &SpriteRenderer::color)
      .Field("flipX", &SpriteRenderer::flipX)
      .Field("flipY", &SpriteRenderer::flipY)
      .Field("fit", &SpriteRenderer::fit)
      .Field("size", &SpriteRenderer::size)
      .Method("SetSprite", &SpriteRenderer::SetSprite);
}

Rect SpriteRenderer::LocalBounds() const {
  Rect own = sprite ? sprite->Bounds() : Rect{};
  if (fit != SpriteFit::Simple && size != Vector2{}) {
    // Keep the pivot in the same place relative to the size: a pivot in the middle stays in the
    // middle.
    Vector2 ownSize = own.Size();
    // The pivot's distance from the lower left corner as a share of the size. If the sprite goes
    // from -1 to 3, the share is 0.25, and at size 8 it goes from -2 to 6.
    Vector2 share{ownSize.x > 0 ? -own.min.x / ownSize.x : 0.5f,
                  ownSize.y > 0 ? -own.min.y / ownSize.y : 0.5f};
    own.min = -(size * share);
    own.max = own.min + size;
  }
  // Mirror at the pivot and swap the edges, so that min stays below max: -1 to 3 becomes -3 to 1.
  if (flipX) own = {{-own.max.x, own.min.y}, {-own.min.x, own.max.y}};
  if (flipY) own = {{own.min.x, -own.max.y}, {own.max.x, -own.min.y}};
  return own;
}

Rect SpriteRenderer::WorldBounds() const { return DrawnTransform().Bounds(LocalBounds()); }

void SpriteRenderer::Paint(DrawList& list) const {
  if (!sprite || color.a <= 0) return;
  Transform2D place = DrawnTransform();
  Rect bounds = LocalBounds();
  if (flipX) {
    place.x = -place.x;
    // LocalBounds has already mirrored the rectangle, and the negated axis mirrors it again. Undo
    // the first, or a sprite with its pivot off the middle would be drawn on the wrong side.
    bounds = {{-bounds.max.x, bounds.min.y}, {-bounds.min.x, bounds.max.y}};
  }
  if (flipY) {
    place.y = -place.y;
    bounds = {{bounds.min.x, -bounds.max.y}, {bounds.max.x, -bounds.min.y}};
  }
  PaintSprite(list, sprite, fit, bounds, place, color, Material());
}

}  // namespace engine
