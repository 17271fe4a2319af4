#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// An image: a rectangle cut out of a texture.
class Sprite : public Asset {
 public:
  Ref<Texture> texture;
  // The sprite's part of the texture, in pixels from the texture's upper left corner.
  Rect pixels;
  // The point that is drawn at the object's position, in pixels from the sprite's lower left
  // corner. It may lie outside of the sprite.
  Vector2 pivot;
  float pixelsPerUnit = 4;
  // The width of the edges that SpriteFit::Sliced doesn't stretch, in pixels.
  struct Border {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;
  } border;

  // In world units.
  Vector2 Size() const { return pixels.Size() / pixelsPerUnit; }
  // In world units, relative to the pivot.
  Rect Bounds() const {
    Vector2 min = -pivot / pixelsPerUnit;
    return {min, min + Size()};
  }
};

}  // namespace engine
