#pragma once

#include "engine/graphics/Renderer.h"
#include "engine/object/Color.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// A rim around the figure on its object: what wears one is about to hurt the player. An enemy's
// arrow, a keg whose fuse burns.
class FigureOutline : public engine::Renderer {
 public:
  engine::Rect WorldBounds() const override;

  static void Describe(engine::Description<FigureOutline>& d);

 protected:
  void Awake() override;
  void LateUpdate() override;
  void Paint(engine::DrawList& list) const override { PaintRim(list, 1); }

  // From its beginning (0) to the blow (1).
  void PaintRim(engine::DrawList& list, float share, float opacity = 1) const;
  engine::SpriteRenderer& Figure() const { return *figure; }

 private:
  engine::Color color{1, 0.78f, 0.23f};
  engine::Vector2 width{0.8f, 1.3f};  // units, at the beginning and at the blow
  float fades = 1;  // so many times as fast as the figure, through which it would shine

  engine::Ref<engine::SpriteRenderer> figure;
};

}  // namespace game
