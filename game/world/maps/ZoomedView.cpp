/*
 * Zooms a picture, keeps it over its mask and lets chosen elements on it keep their size. Pinches
 * and the wheel both end in RectZoomer::Scale, which sets the new scale through the picture's
 * Scalable; each ScaleFixer listens there and scales its element the opposite way. RectZoomer also
 * decides in each Update who controls the position: the scroll view normally, or Pinch together
 * with RectClamper while two fingers are down.
 */
#include "game/world/maps/ZoomedView.h"

#include <charconv>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/time/World.h"
#include "game/presentation/scenery/Stretching.h"

namespace game {

ENGINE_CLASS(RectClamper);
ENGINE_CLASS(RectZoomer);

ScaleFixer::ScaleFixer(Scalable& element, Scalable& parent) : scalable(&element) {
  parent.ScaleChanged.Add(this, &ScaleFixer::OnParentScaled);
  // The event tells only of later changes, so the current scale of the parent is applied here.
  OnParentScaled(parent.LocalScale());
}

void ScaleFixer::OnParentScaled(engine::Vector2 scale) {
  // With the default scale of 1, a parent at 2 gives 0.5 and a parent at 0.5 gives 2. No component
  // of the parent's scale may be 0.
  if (scalable) scalable->SetLocalScale({defaultScale.x / scale.x, defaultScale.y / scale.y});
}

void RectClamper::Clamp() {
  const engine::Vector2 picture = thisTransform->Size() * thisTransform->Object().LocalScale();
  const engine::Vector2 mask = maskTransform->Size() * maskTransform->Object().LocalScale();
  // How far the picture may move from the centre to each side. A picture 2000 wide at scale 1.5
  // over a mask of 1000 has (3000 - 1000) / 2 = 1000, so x stays from -1000 to 1000. This needs a
  // scaled picture at least as large as the mask.
  const engine::Vector2 spare = (picture - mask) / 2;
  engine::Vector2 place = thisTransform->Object().LocalPosition();
  place.x = std::min(spare.x, std::max(-spare.x, place.x));
  place.y = std::min(spare.y, std::max(-spare.y, place.y));
  thisTransform->Object().SetLocalPosition(place);
}

void RectClamper::Describe(engine::Description<RectClamper>& d) {
  d.Needed("thisTransform", &RectClamper::thisTransform)
      .Needed("maskTransform", &RectClamper::maskTransform);
}

void RectZoomer::Awake() {
  scale = initialScale;
  thisTransform->Object().SetLocalScale({scale, scale});
}

void RectZoomer::Update() {
  const bool isPinching = World().Get<engine::Input>().Touches().size() > 1;
  if (isPinching) Pinch();
  scrollRect->SetEnabled(!isPinching);
  clamper->SetEnabled(isPinching);
}

void RectZoomer::Pinch() {
  const auto touches = World().Get<engine::Input>().Touches();
  const engine::Touch &a = touches[0], &b = touches[1];
  const float distance = Distance(a.position, b.position);
  // Fingers at the same point would cause a division by zero below.
  if (distance <= 0) return;
  const float before = Distance(a.position - a.movement, b.position - b.movement);
  const engine::Vector2 size = thisTransform->Size();
  // If the fingers go from 200 to 250 apart on a picture whose longer side is 3500, a
  // pinchStrength of 3500 gives 50 / 250 * 3500 / 3500 = 0.2.
  const float step = (distance - before) / distance * pinchStrength / std::max(size.x, size.y);
  Scale(step, (a.position + b.position) / 2);
  // Let the picture follow the fingers: move it as far as the point halfway between them has moved.
  engine::SceneObject* parent = thisTransform->Object().Parent();
  // Anchored positions are in units of the parent, so both screen points are converted to its
  // space before they are subtracted.
  const engine::Transform2D window = parent->GetOrAdd<engine::RectTransform>().ToScreen();
  const engine::Vector2 middle = (a.position + b.position) / 2;
  const engine::Vector2 moved = (a.movement + b.movement) / 2;
  thisTransform->SetAnchoredPosition(thisTransform->AnchoredPosition() + window.ToLocal(middle) -
                                     window.ToLocal(middle - moved));
}

void RectZoomer::Scale(float step, engine::Vector2 screenPoint) {
  // Must be taken before the scale changes, as it is measured in the picture's unscaled units.
  const engine::Vector2 point = thisTransform->ScreenToLocal(screenPoint);
  const float next = std::clamp(scale + step, minimumScale, maximumScale);
  // At a limit nothing may move, or the picture would drift with each further step.
  if (next == scale) return;
  // A point 200 from the pivot would shift by 200 * 0.1 = 20 when the scale goes from 1 to 1.1, so
  // the picture moves back by 20.
  thisTransform->SetAnchoredPosition(thisTransform->AnchoredPosition() - point * (next - scale));
  scale = next;
  thisScalable->SetLocalScale({scale, scale});
}

void RectZoomer::OnWheel(const engine::PointerEvent& event) {
  Scale(event.wheel * scaleIncrement, event.position);
}

void RectZoomer::Describe(engine::Description<RectZoomer>& d) {
  d.Needed("thisTransform", &RectZoomer::thisTransform)
      .Needed("thisScalable", &RectZoomer::thisScalable)
      .Needed("scrollRect", &RectZoomer::scrollRect)
      .Needed("clamper", &RectZoomer::clamper)
      .Field("minimumScale", &RectZoomer::minimumScale)
      .Field("initialScale", &RectZoomer::initialScale)
      .Field("maximumScale", &RectZoomer::maximumScale)
      .Field("scaleIncrement", &RectZoomer::scaleIncrement)
      .Field("pinchStrength", &RectZoomer::pinchStrength)
      .Field("androidMagicNumber", &RectZoomer::androidMagicNumber);
}

}  // namespace game
