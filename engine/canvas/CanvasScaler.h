#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

// Scales the root canvas on the same object, so that its elements take up the same part of every
// screen. One unit of the canvas is then one pixel of a reference screen, whatever the real screen
// is. Without this component, one unit is one pixel of the real screen.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution() const { return referenceResolution; }
  // At 0, the canvas is as many units wide as the reference screen, and its height depends on the
  // real screen. At 1, it is as many units high as the reference screen, and its width depends on
  // the real screen. Values in between mix both.
  float MatchWidthOrHeight() const { return matchWidthOrHeight; }
  void SetMatchWidthOrHeight(float match);

  // How many pixels long one unit is on a screen of this size.
  float Factor(Vector2 screen) const;

  static void Describe(Description<CanvasScaler>& d);

 private:
  void Apply();

  Vector2 referenceResolution{640, 360};
  float matchWidthOrHeight = 1;
};

}  // namespace engine
