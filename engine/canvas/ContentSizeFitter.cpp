/*
 * Stores which sides of an object are to fit its content, and requests a new layout when that
 * changes or the component is enabled.
 */
#include "engine/canvas/ContentSizeFitter.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace engine {

ENGINE_CLASS(ContentSizeFitter);

void ContentSizeFitter::Describe(Description<ContentSizeFitter>& d) {
  d.Field("width", &ContentSizeFitter::fitsWidth).Field("height", &ContentSizeFitter::fitsHeight);
}

void ContentSizeFitter::SetFits(bool width, bool height) {
  fitsWidth = width;
  fitsHeight = height;
  // Called just for its layout request.
  OnEnable();
}

void ContentSizeFitter::OnEnable() { Object().GetOrAdd<RectTransform>().MarkLayout(); }

}  // namespace engine
