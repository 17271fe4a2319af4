#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace engine {

// Beside a root canvas: lets it measure in units of a reference screen, whatever the real one has.
// Without it, a unit is a pixel.
class CanvasScaler : public Component {
 public:
  Vector2 ReferenceResolution() const { return referenceResolution; }
  // 0: as wide as the reference, with more or less height. 1: as high. Between them, in between.
  float MatchWidthOrHeight() const { return matchWidthOrHeight; }
  void SetMatchWidthOrHeight(float match);

  // Screen pixels in a unit.
  float Factor(Vector2 screen) const;

  static void Describe(Description<CanvasScaler>& d);

 private:
  void Apply();

  Vector2 referenceResolution{640, 360};
  float matchWidthOrHeight = 1;
};

}  // namespace engine
