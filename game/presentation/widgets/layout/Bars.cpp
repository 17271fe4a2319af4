/*
 * Turns whole numbers into image widths: ExpandableSlider limits its two values and passes each to
 * a RepeatableImage, which computes the width for that many sprites.
 */
#include "game/presentation/widgets/layout/Bars.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(RepeatableImage);
ENGINE_CLASS(ExpandableSlider);

void RepeatableImage::Describe(engine::Description<RepeatableImage>& d) {
  d.Needed("image", &RepeatableImage::image)
      .Field("baseSizeX", &RepeatableImage::baseSizeX)
      .Field("betweenSizeX", &RepeatableImage::betweenSizeX);
}

void RepeatableImage::SetRepeat(int repeatTimes) {
  auto times = static_cast<float>(repeatTimes);
  // Gaps lie only between sprites: with sizes 10 and 2, three sprites need 10 * 3 + 2 * 2 = 34.
  // Zero sprites would give -2, hence the lower limit.
  image->Rect().SetWidth(std::max(0.0f, baseSizeX * times + betweenSizeX * (times - 1)));
}

void ExpandableSlider::Describe(engine::Description<ExpandableSlider>& d) {
  d.Needed("fill", &ExpandableSlider::fill)
      .Needed("background", &ExpandableSlider::background)
      .Field("maxValue", &ExpandableSlider::maxValue)
      .Field("currentValue", &ExpandableSlider::currentValue);
}

void ExpandableSlider::SetValues(int newCurrentValue, int newMaxValue) {
  // Limit the maximum first, because std::clamp needs an upper bound that isn't below 0. Values of
  // 5 and 3 become 3 and 3.
  maxValue = std::max(0, newMaxValue);
  currentValue = std::clamp(newCurrentValue, 0, maxValue);
  background->SetRepeat(maxValue);
  fill->SetRepeat(currentValue);
}

}  // namespace game
