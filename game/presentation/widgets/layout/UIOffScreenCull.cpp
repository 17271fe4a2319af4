/*
 * Compares two rectangles in each Update, and raises an event only when the result differs from
 * the one kept in culled.
 */
#include "game/presentation/widgets/layout/UIOffScreenCull.h"

#include "engine/content/Describe.h"
#include "game/foundation/Rectangles.h"

namespace game {
ENGINE_CLASS(UIOffScreenCull);

void UIOffScreenCull::Describe(engine::Description<UIOffScreenCull>& d) {
  d.Needed("ownRect", &UIOffScreenCull::ownRect)
      .Field("viewportRectangle", &UIOffScreenCull::viewportRectangle)
      .Field("onNormal", &UIOffScreenCull::onNormal)
      .Field("onCulled", &UIOffScreenCull::onCulled);
}

void UIOffScreenCull::Update() {
  // Without a viewport nothing is culled. Initialize can supply one later.
  if (!viewportRectangle) return;
  bool now = !Overlaps(*ownRect, *viewportRectangle);
  // Since culled starts as false, an element that is visible from the beginning raises no event
  // until it first leaves.
  if (now == culled) return;
  culled = now;
  (culled ? onCulled : onNormal)();
}

}  // namespace game
