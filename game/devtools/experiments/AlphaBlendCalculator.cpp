/*
 * Blends a stack of colours into one, then paints the separate layers and the single result for
 * comparison and logs the result. Colours without a layer still count in the result.
 */
#include "game/devtools/experiments/AlphaBlendCalculator.h"

#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/ColorText.h"

namespace game::Testing {

ENGINE_CLASS(AlphaBlendCalculator);

engine::Color AlphaBlendCalculator::Result() const {
  if (colors.empty()) return {};
  engine::Color result = colors[0];
  // Each colour covers what lies below by its own alpha: a channel of 0 under 1 with alpha 0.5
  // gives 0.5, and another 0 with alpha 0.5 on top gives 0.25.
  for (std::size_t i = 1; i < colors.size(); ++i) result = Lerp(result, colors[i], colors[i].a);
  return result;
}

void AlphaBlendCalculator::Calculate() {
  for (std::size_t i = 0; i < std::min(layers.size(), colors.size()); ++i) {
    layers[i]->color = colors[i];
  }
  single->color = Result().WithAlpha(1);  // opaque, or the background would change the colour
  Print("#" + engine::HexDigits(Result()));
}

void AlphaBlendCalculator::Describe(engine::Description<AlphaBlendCalculator>& d) {
  d.Field("colors", &AlphaBlendCalculator::colors)
      .Field("layers", &AlphaBlendCalculator::layers)
      .Needed("single", &AlphaBlendCalculator::single)
      .Method("Calculate", &AlphaBlendCalculator::Calculate);
}

}  // namespace game::Testing
