#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {

class DrawList;
class Material;
class Sprite;

// How a sprite fills a rectangle of another size: Simple stretches it, Sliced stretches everything
// but its border, Tiled repeats it.
ENGINE_ENUM(SpriteFit, int, Simple, Sliced, Tiled);

// Fills a rectangle with a sprite, or with plain colour if the sprite is null. "place" converts the
// rectangle's coordinates to those of the list. "part" is the part of the rectangle that is
// painted, from 0 to 1 on each axis; SpriteFit::Sliced and Tiled ignore it.
void PaintSprite(DrawList& list, Ref<Sprite> sprite, SpriteFit fit, const Rect& rect,
                 const Transform2D& place, const Color& color, Ref<Material> material = nullptr,
                 const Rect& part = {{0, 0}, {1, 1}});

// The sprite's texture coordinates, from 0 to 1. "min" is the sprite's lower left corner, "max" its
// upper right one. The coordinates count from the top of the texture, so min.y is larger than
// max.y.
Rect TexturePart(const Sprite& sprite);

}  // namespace engine
