/*
 * Shows amounts as bars. ExpandableSlider sets the widths of two repeated images, one for the
 * maximum and one for the current value, so a higher maximum makes the bar longer. PrivateSlider
 * instead fills a share of one image and can write it as a percentage.
 */
#include "game/presentation/interface/layout/Bars.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(RepeatableImage);
ENGINE_CLASS(ExpandableSlider);
ENGINE_CLASS(PrivateSlider);

void RepeatableImage::Describe(engine::Description<RepeatableImage>& d) {
  d.Needed("image", &RepeatableImage::image)
      .Field("baseSizeX", &RepeatableImage::baseSizeX)
      .Field("betweenSizeX", &RepeatableImage::betweenSizeX);
}

void RepeatableImage::SetRepeat(int repeatTimes) {
  auto times = static_cast<float>(repeatTimes);
  // There is one gap fewer than there are pictures: 3 of 20 with gaps of 5 are 70 wide. For 0
  // pictures the sum is -5, which becomes 0.
  image->Rect().SetWidth(std::max(0.0f, baseSizeX * times + betweenSizeX * (times - 1)));
}

void ExpandableSlider::Describe(engine::Description<ExpandableSlider>& d) {
  d.Needed("fill", &ExpandableSlider::fill)
      .Needed("background", &ExpandableSlider::background)
      .Field("maxValue", &ExpandableSlider::maxValue)
      .Field("currentValue", &ExpandableSlider::currentValue);
}

void ExpandableSlider::SetValues(int newCurrentValue, int newMaxValue) {
  // The maximum is settled first because it bounds the current value, and std::clamp needs an
  // upper bound that isn't below the lower. 7 of 5 becomes 5 of 5.
  maxValue = std::max(0, newMaxValue);
  currentValue = std::clamp(newCurrentValue, 0, maxValue);
  background->SetRepeat(maxValue);
  fill->SetRepeat(currentValue);
}

void PrivateSlider::Describe(engine::Description<PrivateSlider>& d) {
  d.Needed("fill", &PrivateSlider::fill)
      .Field("perText", &PrivateSlider::perText)
      .Field("max", &PrivateSlider::max)
      .Field("currentNum", &PrivateSlider::currentNum)
      .Method("SetMax", &PrivateSlider::SetMax)
      .Method("SetCurrentNum", &PrivateSlider::SetCurrentNum);
}

void PrivateSlider::SetCurrentNum(float number) {
  currentNum = number;
  Show();
}

void PrivateSlider::SetMax(float newMax) {
  max = newMax;
  Show();
}

void PrivateSlider::Show() {
  // A maximum of 0 gives an empty bar instead of a division by zero.
  float share = max != 0 ? currentNum / max : 0;
  fill->SetFillAmount(share);
  // Rounded up, so that a small rest doesn't read as nothing: 1 of 300 shows 1%.
  if (perText) perText->SetText(std::to_string(std::lround(std::ceil(share * 100))) + "%");
}

}  // namespace game
