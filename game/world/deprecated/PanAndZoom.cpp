/*
 * Moves and zooms a panel by touch. In Scaler, drag events move the content directly and record
 * their movements, while Update handles the pinch, eases the shown scale towards currentZoom and
 * lets a released panel slide. A pinch there only sets a target, which the scale follows over
 * several frames. ScalerUI has no such target and applies its clamped scale at once.
 */
#include "game/world/deprecated/PanAndZoom.h"

#include <numeric>

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(Scaler);
ENGINE_CLASS(ScalerUI);

namespace {

// Returns how much the distance between two fingers has changed since the last frame, in pixels.
float ChangeOfDistance(const engine::Touch& a, const engine::Touch& b) {
  // Position minus movement is where a finger was before. Fingers now at x = 100 and 300 that
  // moved by -10 and 10 were 180 apart and are now 200 apart, so the result is 20.
  return Distance(a.position, b.position) -
         Distance(a.position - a.movement, b.position - b.movement);
}

}  // namespace

void Scaler::Awake() { currentZoom = thisRect->Object().LocalScale().x; }

void Scaler::Move(engine::Vector2 way) {
  content->SetAnchoredPosition(content->AnchoredPosition() + way);
}

void Scaler::OnDrag(const engine::PointerEvent& event) {
  Move(event.movement);
  // The array is a ring: the eleventh movement overwrites the first.
  lastPowers[currentPowerIndex] = event.movement;
  currentPowerIndex = (currentPowerIndex + 1) % lastPowers.size();
}

void Scaler::OnDragEnd(const engine::PointerEvent&) {
  slide = true;
  // The sum is divided by all ten slots, so a drag with fewer events also counts zeros and slides
  // more slowly.
  averagePower = std::accumulate(lastPowers.begin(), lastPowers.end(), engine::Vector2{}) /
                 static_cast<float>(lastPowers.size());
  lastPowers.fill({});
}

void Scaler::Update() {
  if (World().Get<engine::Input>().Touches().size() > 1) Scale();
  const float seconds = Time().RealDelta();
  engine::SceneObject& object = content->Object();
  constexpr float visible = 0.01f;
  if (std::abs(object.LocalScale().x - currentZoom) > visible) {
    // The limit of 1 keeps a long frame from overshooting the target. At speed 5, a frame of 0.02
    // seconds covers a tenth of the remaining difference.
    const float share = std::clamp(zoomLerpSpeed * seconds, 0.0f, 1.0f);
    object.SetLocalScale(Lerp(object.LocalScale(), {currentZoom, currentZoom}, share));
  }
  if (!slide) return;
  Move(averagePower);
  averagePower = averagePower - averagePower * std::min(1.0f, decelerationRate * seconds);
}

void Scaler::Scale() {
  const auto touches = World().Get<engine::Input>().Touches();
  SetPivotAtLocalPosition(content->ScreenToLocal((touches[0].position + touches[1].position) / 2));
  const float zoom = content->Object().LocalScale().x;
  // The factor zoom makes a finger movement change the size by the same ratio at every scale: with
  // sensitivity 0.01, 20 pixels add a fifth.
  currentZoom = zoom + ChangeOfDistance(touches[0], touches[1]) * scaleSensitivity * zoom;
}

void Scaler::SetPivotAtLocalPosition(engine::Vector2 point) {
  const engine::Rect rect = content->LocalRect();
  const engine::Vector2 size = rect.Size();
  // A panel without area would cause a division by zero, so it keeps its old pivot.
  if (size.x > 0 && size.y > 0) {
    SetPivot({(point.x - rect.min.x) / size.x, (point.y - rect.min.y) / size.y});
  };
}

void Scaler::SetPivot(engine::Vector2 pivot) {
  // Shifting the position by the distance between the pivots keeps the panel in place. With width
  // 1000 and scale 2, a pivot going from 0.5 to 0.75 needs a shift of 500.
  const engine::Vector2 moved =
      (pivot - content->Pivot()) * content->Size() * content->Object().LocalScale();
  const engine::Vector2 place = content->AnchoredPosition();
  content->SetPivot(pivot);
  content->SetAnchoredPosition(place + moved);
}

void Scaler::Describe(engine::Description<Scaler>& d) {
  d.Needed("thisRect", &Scaler::thisRect)
      .Needed("content", &Scaler::content)
      .Field("scaleSensitivity", &Scaler::scaleSensitivity)
      .Field("zoomLerpSpeed", &Scaler::zoomLerpSpeed)
      .Field("decelerationRate", &Scaler::decelerationRate)
      .Method("Move", &Scaler::Move);
}

void ScalerUI::Update() {
  const auto touches = World().Get<engine::Input>().Touches();
  if (touches.size() > 1) Scale(ChangeOfDistance(touches[0], touches[1]));
}

void ScalerUI::Scale(float change) {
  const float scale =
      std::clamp(scalable->LocalScale().x - sensitivity * change, minScale, maxScale);
  scalable->SetLocalScale({scale, scale});
}

void ScalerUI::Describe(engine::Description<ScalerUI>& d) {
  d.Needed("scalable", &ScalerUI::scalable)
      .Field("minScale", &ScalerUI::minScale)
      .Field("maxScale", &ScalerUI::maxScale)
      .Field("sensitivity", &ScalerUI::sensitivity);
}

}  // namespace game
