#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class DrawList;
class Material;
class Sprite;

// How a sprite covers more or less than its own size: stretched, stretched but for its border,
// or repeated.
ENGINE_ENUM(SpriteFit, int, Simple, Sliced, Tiled);

// Covers a rectangle with a sprite, or with plain colour when there is none. "place" takes the
// rectangle to the list's coordinates; "part" is what is shown of it, from 0 to 1 on each axis,
// for a simple fit.
void PaintSprite(DrawList& list, Ref<Sprite> sprite, SpriteFit fit, const Rect& rect,
                 const Placement& place, const Color& color, Ref<Material> material = nullptr,
                 const Rect& part = {{0, 0}, {1, 1}});

// Where a sprite lies in its texture: the lower left, then the upper right, from 0 to 1.
Rect TexturePart(const Sprite& sprite);

}  // namespace engine
