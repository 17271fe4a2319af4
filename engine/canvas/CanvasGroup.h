#pragma once

#include "engine/graphics/animation/Animated.h"
#include "engine/object/Component.h"

namespace engine {

// Fades its object with all below it as one, and can let fingers through to what lies behind.
// Groups below one another multiply; one that lets fingers through does so for all below it.
class CanvasGroup : public Component, public IFades {
 public:
  // Always from 0 to 1, whatever it is set to: fades wait for exactly these.
  float Alpha() const { return alpha; }
  void SetAlpha(float newAlpha) override;
  // An invisible group still takes input.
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
