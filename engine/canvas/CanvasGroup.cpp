#include "engine/canvas/CanvasGroup.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace engine {
namespace {

// Requests a repaint of the canvas around this object. Other canvases inside the group need no
// request: they notice by themselves that their alpha has changed.
void Repaint(const SceneObject& object) {
  if (auto* rect = object.GetInParents<RectTransform>()) rect->MarkPainting();
}

}  // namespace

ENGINE_CLASS(CanvasGroup);

void CanvasGroup::Describe(Description<CanvasGroup>& d) {
  d.Property("alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha)
      .Field("takesInput", &CanvasGroup::takesInput);
}

void CanvasGroup::SetAlpha(float newAlpha) {
  // This comparison also turns NaN into 0.
  newAlpha = newAlpha > 0 ? std::min(newAlpha, 1.0f) : 0.0f;
  if (alpha == newAlpha) return;
  alpha = newAlpha;
  Repaint(Object());
}

void CanvasGroup::OnEnable() { Repaint(Object()); }
void CanvasGroup::OnDisable() { Repaint(Object()); }

}  // namespace engine
