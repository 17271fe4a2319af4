#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/content/Enum.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/animation/Animated.h"
#include "engine/object/Ref.h"

namespace engine {

// Simple: stretched over the rectangle. Sliced: its borders keep their size. Tiled: repeated in its
// own size, from the lower left. Filled: only a part of it shows, as in bars and cooldowns.
ENGINE_ENUM(ImageKind, int, Simple, Sliced, Tiled, Filled);
// From the left, from below, or clockwise from the top.
ENGINE_ENUM(FillMethod, int, Horizontal, Vertical, Radial);

// A sprite in a canvas; without a sprite, a rectangle of its colour.
class Image : public Graphic, public IShowsSprite {
 public:
  Ref<engine::Sprite> Sprite() const { return sprite; }
  void SetSprite(Ref<engine::Sprite> newSprite) override;
  ImageKind Kind() const { return kind; }
  void SetKind(ImageKind newKind);

  // From 0 to 1, whatever it is set to. For the kind "Filled".
  float FillAmount() const { return fillAmount; }
  void SetFillAmount(float amount);
  void SetFillMethod(FillMethod method);
  // From the right, from above, or counter-clockwise.
  void SetFillReversed(bool reversed);

  // Fingers go through wherever the sprite is less opaque than this, from 0 to 1.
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
  // Cuts it out as the ellipse that fits into its rectangle. Not for sliced and tiled images.
  bool round = false;
};

}  // namespace engine
