#include "game/characters/movement/GroundChecker.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(GroundChecker);
ENGINE_CLASS(AutomaticGroundChecker);

namespace {

// A one-way platform counts as ground only if the body stands on it. If not, the body may be on its
// way up through the platform, or falling past its end.
bool IsGroundFor(const engine::Body* body, const engine::Collider& found) {
  if (!found.IsOneWay() || !body) return true;
  return body->walks ? body->IsOnGround() : body->GravityScale() != 0;
}

}  // namespace

void GroundChecker::Describe(engine::Description<GroundChecker>& d) {
  d.Field("thickness", &GroundChecker::thickness).Field("offset", &GroundChecker::offset);
}

void GroundChecker::Awake() {
  engine::Rect bounds = RequireComponent<engine::Collider>(*this).Bounds();
  size = {bounds.Width() - 1, thickness};
  // Store the horizontal offset without the object's scale, because GetWorldPosition multiplies it
  // by the current scale. That mirrors the offset when the object turns around.
  center = {Object().WorldTransform().ToLocal(bounds.Center()).x,
            bounds.min.y - Object().Position().y - offset - thickness / 2};
}

engine::Vector2 GroundChecker::GetWorldPosition() const {
  engine::Vector2 position = Object().Position();
  return {center.x * Object().LocalScale().x + position.x, center.y + position.y};
}

bool GroundChecker::CheckGrounded() const {
  const auto below = World().Get<engine::Physics>().OverlapBox(
      GetWorldPosition(), size, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
  const auto* body = Object().Get<engine::Body>();
  return std::ranges::any_of(below, [body](const auto* each) { return IsGroundFor(body, *each); });
}

void AutomaticGroundChecker::Describe(engine::Description<AutomaticGroundChecker>& d) {
  d.Base<GroundChecker>();
}

void AutomaticGroundChecker::FixedStep() {
  bool grounded = CheckGrounded();
  if (grounded == value) return;
  value = grounded;
  Changed(value);
  if (value) ChangedTrueEvent();
}

}  // namespace game
