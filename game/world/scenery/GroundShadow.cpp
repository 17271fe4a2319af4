/*
 * Looks for ground below the character and turns the distance into a closeness from 0 to 1, which
 * sets the opacity and size of the picture. Awake keeps the original opacity and scale, and
 * LateUpdate starts from these each time, so the changes don't add up from frame to frame.
 */
#include "game/world/scenery/GroundShadow.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(GroundShadow);

void GroundShadow::Awake() {
  picture = &RequireComponent<engine::SpriteRenderer>(*this);
  strength = picture->color.a;
  size = Object().LocalScale();
}

void GroundShadow::LateUpdate() {
  constexpr int groundLayer = 0;
  constexpr float smallest = 0.4f;
  if (!collider) collider = Object().GetInParents<engine::Collider>();
  if (!collider) return;  // an aura that isn't on a character yet
  // Use the position at which the character is drawn. Between two physics steps, this isn't the
  // position of its body.
  const engine::Vector2 shift = Object().InterpolationOffset();
  const float feet = collider->Bounds().min.y + shift.y;
  // Starts at the centre, so that the line still meets the surface when the feet touch it or sink
  // in slightly.
  engine::Vector2 from = collider->Bounds().Center() + shift;
  engine::Vector2 to{from.x, feet - highest};
  auto grounds = World().Get<engine::Physics>().LineCast(
      from, to, engine::Physics::Mask(groundLayer), engine::Triggers::Skip);
  float closeness = 0;
  if (!grounds.empty()) {
    const engine::RayHit& hit = grounds.front();
    const float ofLift = hit.collider->Object().InterpolationOffset().y;
    const engine::Vector2 ground = hit.point + engine::Vector2{0, ofLift};
    // With highest at 100 and the feet 25 above the ground, closeness is 0.75: the opacity is 75
    // percent and the scale 0.4 + 0.6 * 0.75 = 0.85 of the original. Without a hit it stays 0,
    // which makes the picture fully transparent.
    closeness = 1 - std::clamp((feet - ground.y) / highest, 0.0f, 1.0f);
    Object().SetPosition(ground - shift);
  }
  picture->color.a = strength * closeness;
  Object().SetLocalScale(size * (smallest + (1 - smallest) * closeness));
}

void GroundShadow::Describe(engine::Description<GroundShadow>& d) {
  d.Field("highest", &GroundShadow::highest);
}

}  // namespace game
