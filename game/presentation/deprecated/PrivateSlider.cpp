/*
 * Each setter stores its number and redraws the bar and the text at once, so the two can be called
 * in any order.
 */
#include "game/presentation/deprecated/PrivateSlider.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(PrivateSlider);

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
  // Rounds up, so a small number above zero still shows: 1 of 300 gives 1%. Numbers above the
  // maximum give more than 100%.
  if (perText) perText->SetText(std::to_string(std::lround(std::ceil(share * 100))) + "%");
}

}  // namespace game
