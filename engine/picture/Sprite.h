#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class Texture;

// A picture cut out of a texture.
class Sprite : public Asset {
 public:
  Ref<Texture> texture;
  // Its part of the texture, in pixels from the texture's upper left.
  Rect pixels;
  // The point that lies on its object, in pixels from the sprite's lower left; may lie outside.
  Vector2 pivot;
  float pixelsPerUnit = 4;
  // How much of each side keeps its size when the sprite is stretched, in pixels.
  struct Border {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;
  } border;

  // In world units.
  Vector2 Size() const { return pixels.Size() / pixelsPerUnit; }
  // Around the pivot.
  Rect Bounds() const {
    Vector2 min = -pivot / pixelsPerUnit;
    return {min, min + Size()};
  }
};

}  // namespace engine
