#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/object/Color.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// Draws an outline around the sprite on its object. This warns the player of things that are about
// to cause damage, such as an enemy's arrow or a keg with a burning fuse.
class FigureOutline : public engine::Renderer {
 public:
  engine::Rect WorldBounds() const override;

  static void Describe(engine::Description<FigureOutline>& d);

 protected:
  void Awake() override;
  void LateUpdate() override;
  void Paint(engine::DrawList& list) const override { PaintRim(list, 1); }

  // Draws the outline. `share` is the progress towards the hit, from 0 to 1.
  void PaintRim(engine::DrawList& list, float share, float opacity = 1) const;
  engine::SpriteRenderer& Figure() const { return *figure; }

 private:
  engine::Color color{1, 0.78f, 0.23f};
  engine::Vector2 width{0.8f, 1.3f};  // world units; x at the beginning, y at the hit
  // The opacity of the outline is the opacity of the figure, raised to this power. A value above 1
  // makes the outline fade faster than the figure, so that it doesn't shine through a transparent
  // figure.
  float fades = 1;

  engine::Ref<engine::SpriteRenderer> figure;
};

}  // namespace game
