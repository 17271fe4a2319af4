/*
 * Draws tinted copies of a sprite, shifted in a circle and sorted just behind it, so that a rim
 * shows around the figure. Awake has to run before LateUpdate and PaintRim, because both use the
 * figure it finds without a check.
 */
#include "game/characters/looks/FigureOutline.h"

#include <cmath>
#include <numbers>

#include "engine/content/Describe.h"
#include "engine/graphics/PaintSprite.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(FigureOutline);

void FigureOutline::Describe(engine::Description<FigureOutline>& d) {
  d.Base<Renderer>()
      .Field("color", &FigureOutline::color)
      .Field("width", &FigureOutline::width)
      .Field("fades", &FigureOutline::fades);
}

// Adds the final width on each side, whatever the progress: with the default of 1.3, a figure 20
// units wide gets bounds of 22.6. Before Awake there is no figure yet, hence the empty rectangle.
engine::Rect FigureOutline::WorldBounds() const {
  const engine::Rect bounds = figure ? figure->WorldBounds() : engine::Rect{};
  const engine::Vector2 rim{width.y, width.y};
  return {bounds.min - rim, bounds.max + rim};
}

void FigureOutline::Awake() { figure = &RequireComponent<engine::SpriteRenderer>(*this); }

void FigureOutline::LateUpdate() {
  // Follow the figure each frame, because its order can change. AttackTelegraph raises it in steps
  // of two, which leaves the order in between free for the outline.
  SetSortingOrder(figure->SortingOrder() - 1);
  if (SortingLayer() != figure->SortingLayer()) SetSortingLayer(figure->SortingLayer());
}

void FigureOutline::PaintRim(engine::DrawList& list, float share, float opacity) const {
  if (!figure->Enabled() || !figure->Sprite()) return;
  constexpr int copies = 8;
  const float away = std::lerp(width.x, width.y, share);
  // With `fades` at 2, a figure at half opacity leaves the outline a quarter of its own.
  const float ofFigure = std::pow(figure->color.a, fades);
  const float alpha = opacity * color.a * ofFigure * std::lerp(0.6f, 1.0f, share);
  const engine::Color shown = color.WithAlpha(alpha);
  for (int i = 0; i < copies; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / copies;
    engine::Transform2D place = DrawnTransform();
    // Shifting the origin keeps the rim equally wide however the figure is scaled.
    place.origin += engine::Vector2{std::cos(angle), std::sin(angle)} * away;
    engine::PaintSprite(list, figure->Sprite(), figure->fit, figure->LocalBounds(), place, shown,
                        Material());
  }
}

}  // namespace game
