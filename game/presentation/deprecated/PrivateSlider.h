#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

// A bar that shows a number as a fraction of a maximum. An optional text shows this fraction in
// percent.
class PrivateSlider : public engine::Component {
 public:
  float CurrentNum() const { return currentNum; }
  void SetCurrentNum(float number);
  void SetMax(float newMax);

  static void Describe(engine::Description<PrivateSlider>& d);

 private:
  void Show();

  engine::Ref<engine::Image> fill;
  engine::Ref<engine::Label> perText;
  float max = 1;
  float currentNum = 0;
};

}  // namespace game
