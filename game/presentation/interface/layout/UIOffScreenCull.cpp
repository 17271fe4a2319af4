/*
 * Checks in each update whether an element is drawn within a viewport, and runs an authored event
 * when it leaves or comes back. Without a viewport it does nothing.
 */
#include "game/presentation/interface/layout/UIOffScreenCull.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"

namespace game {
namespace {

// Where an element is drawn. Edges that only touch don't overlap.
bool Overlap(const engine::RectTransform& a, const engine::RectTransform& b) {
  // Both rectangles are taken to the screen first, because their local ones are measured in
  // different spaces and can't be compared.
  engine::Rect first = a.ToScreen().Bounds(a.LocalRect());
  engine::Rect second = b.ToScreen().Bounds(b.LocalRect());
  return first.min.x < second.max.x && second.min.x < first.max.x && first.min.y < second.max.y &&
         second.min.y < first.max.y;
}

}  // namespace

ENGINE_CLASS(UIOffScreenCull);

void UIOffScreenCull::Describe(engine::Description<UIOffScreenCull>& d) {
  d.Needed("ownRect", &UIOffScreenCull::ownRect)
      .Field("viewportRectangle", &UIOffScreenCull::viewportRectangle)
      .Field("onNormal", &UIOffScreenCull::onNormal)
      .Field("onCulled", &UIOffScreenCull::onCulled);
}

void UIOffScreenCull::Update() {
  if (!viewportRectangle) return;
  bool now = !Overlap(*ownRect, *viewportRectangle);
  // Keeps the events to the moments of change. Without it one of them would run in every update.
  if (now == culled) return;
  culled = now;
  (culled ? onCulled : onNormal)();
}

}  // namespace game
