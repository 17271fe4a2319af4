/*
 * Turns the screen's size into the scale of a root canvas; a new match value takes effect at once,
 * because Apply has Canvases refit its canvases.
 */
#include "engine/canvas/CanvasScaler.h"

#include "engine/canvas/Canvases.h"
#include "engine/content/Describe.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(CanvasScaler);

void CanvasScaler::Describe(Description<CanvasScaler>& d) {
  d.Field("referenceResolution", &CanvasScaler::referenceResolution)
      .Field("matchWidthOrHeight", &CanvasScaler::matchWidthOrHeight);
}

void CanvasScaler::SetMatchWidthOrHeight(float match) {
  matchWidthOrHeight = match;
  Apply();
}

float CanvasScaler::Factor(Vector2 screen) const {
  Vector2 factors{screen.x / referenceResolution.x, screen.y / referenceResolution.y};
  // A weighted geometric mean: factors 2 and 4 with a match of 0.5 give the square root of 8,
  // about 2.83.
  return std::pow(factors.x, 1 - matchWidthOrHeight) * std::pow(factors.y, matchWidthOrHeight);
}

void CanvasScaler::Apply() { World().Get<Canvases>().FitToScreen(); }

}  // namespace engine
