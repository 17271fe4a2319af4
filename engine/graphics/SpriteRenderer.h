#pragma once

#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/animation/Animated.h"
#include "engine/object/Color.h"

namespace engine {

// Shows a sprite at the position of its object.
class SpriteRenderer : public Renderer, public IShowsSprite, public IFades {
 public:
  Ref<engine::Sprite> Sprite() const { return sprite; }
  void SetSprite(Ref<engine::Sprite> newSprite) override { sprite = newSprite; }

  engine::Color color;
  void SetAlpha(float alpha) override { color.a = alpha; }
  bool flipX = false;
  bool flipY = false;
  SpriteFit fit = SpriteFit::Simple;
  // The size of sliced and tiled sprites, in world units. (0, 0) is the sprite's own size.
  Vector2 size;

  // In the object's own coordinates, before its scale and rotation.
  Rect LocalBounds() const;
  Rect WorldBounds() const override;

  static void Describe(Description<SpriteRenderer>& description);

 protected:
  void Paint(DrawList& list) const override;

 private:
  Ref<engine::Sprite> sprite;
};

}  // namespace engine
