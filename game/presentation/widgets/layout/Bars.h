// Bars that show an amount.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
}

namespace game {

// As wide as so many units side by side; its tiled picture repeats once for each.
class RepeatableImage : public engine::Component {
 public:
  void SetRepeat(int repeatTimes);

  static void Describe(engine::Description<RepeatableImage>& d);

 private:
  engine::Ref<engine::Image> image;
  float baseSizeX = 0;
  float betweenSizeX = 0;
};

// So many units of so many, as with the rank of a skill.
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
