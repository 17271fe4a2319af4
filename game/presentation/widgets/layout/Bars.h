// Bars that show a whole number as a row of that many equal sprites.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
}

namespace game {

// An image that shows a tiled sprite several times side by side. SetRepeat sets how often, by
// changing the width of the image.
class RepeatableImage : public engine::Component {
 public:
  void SetRepeat(int repeatTimes);

  static void Describe(engine::Description<RepeatableImage>& d);

 private:
  engine::Ref<engine::Image> image;
  float baseSizeX = 0;
  float betweenSizeX = 0;
};

// Shows a current value as a row of equal sprites, in front of a longer row for the maximum. For
// example, it shows the rank of a skill.
class ExpandableSlider : public engine::Component {
 public:
  void SetValues(int newCurrentValue, int newMaxValue);

  static void Describe(engine::Description<ExpandableSlider>& d);

 private:
  engine::Ref<RepeatableImage> fill;
  engine::Ref<RepeatableImage> background;
  int maxValue = 3;
  int currentValue = 1;
};

}  // namespace game
