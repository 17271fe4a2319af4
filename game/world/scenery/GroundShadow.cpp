#include "game/world/scenery/GroundShadow.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Beside.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(GroundShadow);

void GroundShadow::Wake() {
  picture = &Beside<engine::SpriteRenderer>(*this);
  strength = picture->color.a;
  size = Object().LocalScale();
}

void GroundShadow::LateUpdate() {
  constexpr int groundLayer = 0;
  constexpr float smallest = 0.4f;
  if (!collider) collider = Object().GetInParents<engine::Collider>();
  if (!collider) return;  // an aura that nobody has yet
  engine::Rect body = collider->Bounds();
  engine::Vector2 from = body.Center();
  engine::Vector2 to{from.x, body.min.y - highest};
  auto grounds = World().Get<engine::Physics>().Line(from, to, engine::Physics::Mask(groundLayer),
                                                     engine::Triggers::Skip);
  float closeness = 0;
  if (!grounds.empty()) {
    engine::Vector2 ground = grounds.front().point;
    closeness = 1 - std::clamp((body.min.y - ground.y) / highest, 0.0f, 1.0f);
    Object().SetPosition(ground);
  }
  picture->color.a = strength * closeness;
  Object().SetLocalScale(size * (smallest + (1 - smallest) * closeness));
}

void GroundShadow::Describe(engine::Description<GroundShadow>& d) {
  d.Field("highest", &GroundShadow::highest);
}

}  // namespace game
