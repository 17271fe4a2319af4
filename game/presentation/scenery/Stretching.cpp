/*
 * Lays objects between two points by turning them towards the second point and changing their
 * length: StretchBetween through the scale, Stretcher through the sprite's size and StretcherUI
 * through the element's width. Scalable is separate: it keeps a copy of a scale and tells
 * listeners when it changes.
 */
#include "game/presentation/scenery/Stretching.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(StretchBetween);
ENGINE_CLASS(Stretcher);
ENGINE_CLASS(StretcherUI);
ENGINE_CLASS(Scalable);

namespace {

constexpr float smallestChange = 0.00001f;

// Moves the object to the first point, and rotates it so that its right side points to the second.
void LayFrom(engine::SceneObject& object, engine::Vector2 a, engine::Vector2 b) {
  object.SetPosition(a);
  // atan2 returns radians, and the division turns them into degrees: from (0, 0) to (3, 3) gives
  // 45. Two equal points give 0.
  object.SetRotation(std::atan2(b.y - a.y, b.x - a.x) / engine::degreesToRadians);
}

}  // namespace

void StretchBetween::Stretch(engine::Vector2 a, engine::Vector2 b) {
  LayFrom(Object(), a, b);
  // Only x follows the distance. Keeping y preserves the thickness of the line.
  Object().SetLocalScale({Distance(a, b), Object().LocalScale().y});
}

void Stretcher::StretchBetween(engine::Vector2 positionA, engine::Vector2 positionB) {
  LayFrom(Object(), positionA, positionB);
  spriteRenderer->size = {Distance(positionA, positionB), spriteRenderer->LocalBounds().Height()};
}

void Stretcher::StretchBetween(const engine::SceneObject& pointA,
                               const engine::SceneObject& pointB) {
  StretchBetween(pointA.Position(), pointB.Position());
}

void StretcherUI::Stretch(engine::Vector2 a, engine::Vector2 b) {
  engine::SceneObject& object = rectTransform->Object();
  // The scale is applied on top of the width, so it is divided out: a distance of 100 at scale 0.5
  // needs a width of 200. The x scale must not be 0.
  rectTransform->SetWidth(Distance(a, b) / object.LocalScale().x);
  // With the pivot in the middle of the left side, the element begins exactly at the first point
  // and turns around it.
  rectTransform->SetPivot({0, 0.5f});
  object.SetRotation(std::atan2(b.y - a.y, b.x - a.x) / engine::degreesToRadians);
  object.SetLocalPosition(a);
}

void StretcherUI::Stretch(const engine::SceneObject& a, const engine::SceneObject& b) {
  Stretch(a.LocalPosition(), b.LocalPosition());
}

void Scalable::Awake() {
  // Must come before LocalScale, which reads from transform.
  if (!transform) transform = &Object();
  if (ScaleChanged.HasListeners()) ScaleChanged(LocalScale());
}

engine::Vector2 Scalable::LocalScale() {
  // Read only once. A later change made directly on the transform, past SetLocalScale, isn't
  // noticed here.
  if (!cachedLocalScale) cachedLocalScale = transform->LocalScale();
  return *cachedLocalScale;
}

void Scalable::SetLocalScale(engine::Vector2 scale) {
  // Compares with the last scale that was applied, so many tiny steps add up until they count.
  // Without a cached scale, the new one is applied in any case.
  if (cachedLocalScale && Distance(*cachedLocalScale, scale) < smallestChange) return;
  // Stored before the event, so that listeners that call LocalScale already get the new scale.
  cachedLocalScale = scale;
  transform->SetLocalScale(scale);
  ScaleChanged(scale);
}

void Stretcher::Describe(engine::Description<Stretcher>& d) {
  d.Needed("spriteRenderer", &Stretcher::spriteRenderer);
}

void StretcherUI::Describe(engine::Description<StretcherUI>& d) {
  d.Needed("rectTransform", &StretcherUI::rectTransform);
}

void Scalable::Describe(engine::Description<Scalable>& d) {
  d.Field("transform", &Scalable::transform);
}

}  // namespace game
