/*
 * Holds the color that images and texts share, and passes their requests for painting or layout on
 * to the RectTransform of the same object.
 */
#include "engine/canvas/Graphic.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace engine {

void Graphic::Describe(Description<Graphic>& d) {
  d.Property("color", &Graphic::Color, &Graphic::SetColor)
      .Field("takesHits", &Graphic::takesHits)
      .Method("SetAlpha", &Graphic::SetAlpha);
}

void Graphic::SetColor(const engine::Color& newColor) {
  // Setting the same color again, as a finished fade might, costs no repaint.
  if (color == newColor) return;
  color = newColor;
  MarkPainting();
}

RectTransform& Graphic::Rect() const { return Object().GetOrAdd<RectTransform>(); }

void Graphic::Awake() { Object().GetOrAdd<RectTransform>(); }

void Graphic::MarkPainting() const {
  // Without a RectTransform the request is dropped; Awake normally adds one.
  if (auto* rect = Object().Get<RectTransform>()) rect->MarkPainting();
}

void Graphic::MarkLayout() const {
  if (auto* rect = Object().Get<RectTransform>()) rect->MarkLayout();
}

}  // namespace engine
