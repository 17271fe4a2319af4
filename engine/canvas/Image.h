#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/content/Enum.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/animation/Animated.h"
#include "engine/object/Ref.h"

namespace engine {

// Simple: the sprite is stretched over the rectangle.
// Sliced: also stretched, but the borders of the sprite keep their size.
// Tiled: the sprite is repeated in its own size, beginning at the lower left.
// Filled: only a part of the sprite is shown, as in progress bars and cooldowns.
ENGINE_ENUM(ImageKind, int, Simple, Sliced, Tiled, Filled);
// From which side a Filled image fills up: from the left, from below, or clockwise from the top.
ENGINE_ENUM(FillMethod, int, Horizontal, Vertical, Radial);

// Shows a sprite in a canvas. Without a sprite, it shows a rectangle in its color.
class Image : public Graphic, public IShowsSprite {
 public:
  Ref<engine::Sprite> Sprite() const { return sprite; }
  void SetSprite(Ref<engine::Sprite> newSprite) override;
  ImageKind Kind() const { return kind; }
  void SetKind(ImageKind newKind);

  // The part that a Filled image shows, from 0 to 1. SetFillAmount clamps the value.
  float FillAmount() const { return fillAmount; }
  void SetFillAmount(float amount);
  void SetFillMethod(FillMethod method);
  // If true, the image fills up from the opposite side: from the right, from above, or
  // counter-clockwise.
  void SetFillReversed(bool reversed);

  // Where the sprite's opacity is lower than this (from 0 to 1), fingers reach what lies behind the
  // image.
  float hitThreshold = 0;

  void Paint(const Painting& painting) override;
  bool IsHitAt(Vector2 point) override;

  static void Describe(Description<Image>& d);

 private:
  void PaintPie(const Painting& painting, const engine::Rect& rect, const engine::Rect& uv,
                float amount) const;

  Ref<engine::Sprite> sprite;
  ImageKind kind = ImageKind::Simple;
  FillMethod fillMethod = FillMethod::Horizontal;
  float fillAmount = 1;
  bool fillReversed = false;
  // Whether to show only the ellipse that fits into the rectangle. Doesn't work for Sliced and
  // Tiled images.
  bool round = false;
};

}  // namespace engine
