/*
 * Marks the object's RectTransform for painting when the mask is enabled or disabled.
 */
#include "engine/canvas/Mask.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(Mask);

void Mask::Describe(Description<Mask>&) {}

void Mask::OnEnable() { Object().GetOrAdd<RectTransform>().MarkPainting(); }
void Mask::OnDisable() {
  // Unlike OnEnable, this never adds a missing RectTransform.
  if (auto* rect = Object().Get<RectTransform>()) rect->MarkPainting();
}

}  // namespace engine
