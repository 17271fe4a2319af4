#pragma once

#include "engine/graphics/animation/Animated.h"
#include "engine/object/Component.h"

namespace engine {

// Fades its object and all descendants. Can also make them ignore fingers, which then reach what
// lies behind. Groups can be nested: the alpha values of the outer and the inner group are
// multiplied, and if the outer group ignores fingers, so does the inner one.
class CanvasGroup : public Component, public IFades {
 public:
  // Always from 0 to 1: SetAlpha clamps the value. Code that fades a group can wait until it is
  // exactly 0 or 1.
  float Alpha() const { return alpha; }
  void SetAlpha(float newAlpha) override;
  // Whether elements of the group receive input. They do by default, even when alpha is 0.
  bool TakesInput() const { return takesInput; }
  void SetTakesInput(bool takes) { takesInput = takes; }

  static void Describe(Description<CanvasGroup>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  float alpha = 1;
  bool takesInput = true;
};

}  // namespace engine
