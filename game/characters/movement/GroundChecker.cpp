#include "game/characters/movement/GroundChecker.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Beside.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(GroundChecker);
ENGINE_CLASS(AutomaticGroundChecker);
ENGINE_CLASS(ApplyGravityIfNotGrounded);

namespace {

constexpr float gravity = -9.81f;
// What is found so far above the probe, too, is a platform that one stands in, not on.
constexpr float aboveFeet = 2;

}  // namespace

void GroundChecker::Describe(engine::Description<GroundChecker>& d) {
  d.Field("thickness", &GroundChecker::thickness).Field("offset", &GroundChecker::offset);
}

void GroundChecker::Wake() {
  engine::Rect bounds = Beside<engine::Collider>(*this).Bounds();
  size = {bounds.Width() - 1, thickness};
  // To the side it turns with the object, so there it counts before the object's scale.
  center = {Object().WorldPlacement().ToLocal(bounds.Center()).x,
            bounds.min.y - Object().Position().y - offset - thickness / 2};
}

engine::Vector2 GroundChecker::GetWorldPosition() const {
  engine::Vector2 position = Object().Position();
  return {center.x * Object().LocalScale().x + position.x, center.y + position.y};
}

bool GroundChecker::CheckGrounded() const {
  auto& physics = World().Get<engine::Physics>();
  auto find = [&](engine::Vector2 place) {
    return physics.OverlapBox(place, size, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
  };
  auto below = find(GetWorldPosition());
  if (below.empty()) return false;
  if (std::ranges::any_of(below, [](const auto* each) { return !each->IsOneWay(); })) return true;
  // On the way up through a platform, its inside is no ground.
  auto around = find(GetWorldPosition() + engine::Vector2{0, aboveFeet});
  return std::ranges::any_of(below, [&around](const auto* each) {
    return std::ranges::find(around, each) == around.end();
  });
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

void ApplyGravityIfNotGrounded::Describe(engine::Description<ApplyGravityIfNotGrounded>& d) {
  d.Needed("body", &ApplyGravityIfNotGrounded::body)
      .Needed("groundChecker", &ApplyGravityIfNotGrounded::groundChecker)
      .Field("gravityScale", &ApplyGravityIfNotGrounded::gravityScale);
}

void ApplyGravityIfNotGrounded::FixedStep() {
  if (groundChecker->Value()) return;
  body->AddImpulse({0, gravity * gravityScale * engine::Clock::StepDelta()});
}

}  // namespace game
