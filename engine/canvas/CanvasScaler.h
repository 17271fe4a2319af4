#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

// Scales the root canvas on the same object, so that its elements have the same size in relation to
// every screen. A unit is then a pixel of a reference screen. Without this component a unit is a
// pixel of the real screen.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution() const { return referenceResolution; }
  // 0: the canvas is always as wide as the reference, and its height depends on the screen. 1: it
  // is always as high, and its width depends on the screen. Values between them mix both.
  float MatchWidthOrHeight() const { return matchWidthOrHeight; }
  void SetMatchWidthOrHeight(float match);

  // How many pixels of this screen a unit has.
  float Factor(Vector2 screen) const;

  static void Describe(Description<CanvasScaler>& d);

 private:
  void Apply();

  Vector2 referenceResolution{640, 360};
  float matchWidthOrHeight = 1;
};

}  // namespace engine
