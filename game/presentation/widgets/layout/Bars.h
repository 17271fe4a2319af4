// Bars that show an amount as a row of units.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
}

namespace game {

// An image that repeats a tiled sprite this many times by changing its width.
class RepeatableImage : public engine::Component {
 public:
  void SetRepeat(int repeatTimes);

  static void Describe(engine::Description<RepeatableImage>& d);

 private:
  engine::Ref<engine::Image> image;
  float baseSizeX = 0;
  float betweenSizeX = 0;
};

// Shows a current value and a maximum as two rows of units, for example the rank of a skill.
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
