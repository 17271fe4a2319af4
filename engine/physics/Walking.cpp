// Ground snapping for walking bodies (Body::walks). Without it, a body would fly off every crest
// that it runs over. Before each physics step, the body gets the upward speed that the ground ahead
// requires. After the step, it is set down on the ground.
#include <algorithm>
#include <array>

#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
#include "engine/time/Clock.h"

namespace engine {
namespace {

// The gap that the library leaves between resting bodies, in units.
constexpr float restingGap = 0.14f;
// To search for ground, the body's shape is made smaller by this much on each side. Otherwise walls
// beside the body would be in the way.
constexpr float shapeMargin = 0.05f;
constexpr float littleStep = 0.8f;

Convex Shrunk(Convex shape) {
  if (shape.radius > shapeMargin) {
    shape.radius -= shapeMargin;
    return shape;
  }
  Vector2 center = shape.Bounds().Center();
  for (int i = 0; i < shape.count; ++i) {
    Vector2& corner = shape.corners[static_cast<std::size_t>(i)];
    corner += Vector2{corner.x < center.x ? shapeMargin : -shapeMargin,
                      corner.y < center.y ? shapeMargin : -shapeMargin};
  }
  return shape;
}

const Collider* FootOf(const std::vector<Collider*>& colliders) {
  auto solid = std::ranges::find_if(colliders, [](Collider* each) { return !each->IsTrigger(); });
  return solid == colliders.end() ? nullptr : *solid;
}

float FrictionOf(const Collider& collider) {
  Ref<PhysicsMaterial> material = collider.Material();
  if (!material && collider.Body()) material = collider.Body()->Material();
  return material ? material->friction : PhysicsMaterial().friction;
}

}  // namespace

std::optional<Physics::Foothold> Physics::FindFoothold(const Body& body, float aside,
                                                       float reach) const {
  const Collider* foot = FootOf(body.colliders);
  if (!foot || foot->Pieces().empty()) return std::nullopt;
  Convex shape = Shrunk(foot->Pieces().front()).Moved({aside, reach});
  // Search a little further down than "reach". The shape in this search is smaller than the real
  // one, so it touches a slope later.
  Vector2 way{0, -2 * reach - (shapeMargin + restingGap) / steepest};

  std::optional<Foothold> highest;
  auto isGround = [&](const Collider& other) {
    return !other.IsTrigger() && CanInteract(*foot, other);
  };
  Rect area = shape.Bounds().Including(shape.Moved(way).Bounds());
  for (const auto& [other, piece] : FindNear(area, isGround)) {
    auto touch = touches.find(PairOf(*foot, *other));
    const bool passes =
        touch != touches.end() && std::ranges::any_of(touch->second.boards, [&](const auto& board) {
          return board.passes &&
                 Simulation::AreaOf(*board.shape).Contains(piece->Bounds().Center());
        });
    if (passes) continue;
    auto hit = Cast(shape, way, *piece);
    // Skip what overlaps the shape from the start: that is a wall, or a platform in which the body
    // stands. Skip slopes that are too steep, too.
    if (!hit || hit->fraction == 0 || hit->normal.y < steepest) continue;
    // Correct the height: the real shape is larger than the one in this search, so it would have
    // touched the ground a little earlier.
    Vector2 normal = hit->normal;
    float thinned = shape.radius > 0 ? shapeMargin : shapeMargin * (std::abs(normal.x) + normal.y);
    float stands = reach + way.y * hit->fraction + (thinned + restingGap) / normal.y;
    if (stands < -reach) continue;
    if (!highest || stands > highest->height) highest = {stands, -normal.x / normal.y, other};
  }
  return highest;
}

void Physics::PrepareWalk(Body& body) {
  constexpr float step = Clock::StepDelta();
  Vector2 velocity = ToUnits(body.simulated->GetLinearVelocity());
  body.velocityBefore = velocity;
  if (!body.onGround) return;
  float speed = velocity.x / (1 + step * body.drag);
  float aside = speed * step;
  auto here = FindFoothold(body, 0, littleStep);
  auto ahead = aside == 0 ? here : FindFoothold(body, aside, std::abs(aside) * 1.2f + littleStep);
  // Rise with the slope under the body, even if the ground ahead is lower: there is a crest in
  // between, and the body would run into it. Rise more if the ground ahead is higher.
  float climb = std::max(here ? aside * here->slope : 0, ahead ? ahead->height : 0);
  // A lift carries the body along.
  body.carried = {};
  if (here && here->ground->body && here->ground->body->kind == BodyKind::Kinematic) {
    body.carried = ToUnits(here->ground->simulatedBody->GetLinearVelocity());
  }
  body.SetNextVelocity(body.carried + Vector2{speed, climb / step});
}

void Physics::FinishWalk(Body& body) {
  constexpr float step = Clock::StepDelta();
  Vector2 velocity = ToUnits(body.simulated->GetLinearVelocity());
  Vector2 carried = body.carried;
  bool wasOnGround = body.onGround;
  // If a body lands on a slope, the slope may have pushed it up in this step. Search further down
  // by that distance, so that the landing is still noticed.
  float way = wasOnGround ? std::abs(body.Way().x - carried.x * step) * 1.2f
                          : std::max(velocity.y, 0.0f) * step;
  auto foothold = FindFoothold(body, 0, way + littleStep);
  if (foothold && !wasOnGround) {
    if (foothold->ground->body) carried = foothold->ground->body->Way() / step;
    // While the body rises faster than the ground under it, it is still jumping.
    Vector2 before = body.velocityBefore - carried;
    if (before.y > std::max(before.x * foothold->slope, 0.0f) + 1) foothold.reset();
  }
  body.onGround = foothold.has_value();
  if (!foothold) {
    body.carried = {};
    // The body has left the ground over an edge. Take away the upward speed that it got for
    // walking, so that it begins to fall here.
    float upward = std::min(velocity.y, std::max(carried.y, 0.0f));
    if (wasOnGround) body.simulated->SetLinearVelocity(ToMetres({velocity.x, upward}));
    return;
  }
  body.simulated->SetTransform(body.simulated->GetPosition() + ToMetres({0, foothold->height}),
                               body.simulated->GetAngle());
  // Slow the body down by friction here. The library doesn't, because a walking body never presses
  // on the ground.
  float speed = velocity.x - carried.x;
  float friction = std::sqrt(FrictionOf(*FootOf(body.colliders)) * FrictionOf(*foothold->ground));
  float slowing = friction * -gravity * std::max(body.gravityScale, 0.0f) * step;
  speed -= std::clamp(speed, -slowing, slowing);
  body.simulated->SetLinearVelocity(ToMetres({speed, 0}));
  body.carried = carried;
  body.WritePlace();
}

void Physics::FreeFromGround(Body& body) {
  const Collider* own = FootOf(body.colliders);
  if (!own || own->Pieces().empty()) return;
  const Convex shape = own->Pieces().front();
  auto isGround = [own, this](const Collider& other) {
    return !other.IsTrigger() && !other.IsOneWay() && !other.Body() && CanInteract(*own, other);
  };
  auto isStuck = [&](Vector2 way, bool deep) {
    Convex there = deep ? Convex::Circle(shape.Bounds().Center(), 0) : Shrunk(shape).Moved(way);
    return std::ranges::any_of(FindNear(there.Bounds(), isGround), [&there](const Near& near) {
      return Distance(there, *near.piece) == 0;
    });
  };
  // Move the body only if its centre is in the ground. The library resolves smaller overlaps by
  // itself.
  if (!isStuck({}, true)) return;
  constexpr float stride = 4;
  constexpr float farthest = 400;
  for (float way = stride; way < farthest; way += stride) {
    for (Vector2 direction : {Vector2{0, 1}, Vector2{-1, 0}, Vector2{1, 0}, Vector2{0, -1}}) {
      if (isStuck(direction * way, false)) continue;
      body.simulated->SetTransform(body.simulated->GetPosition() + ToMetres(direction * way),
                                   body.simulated->GetAngle());
      body.WritePlace();
      body.positionBefore = body.position;
      return;
    }
  }
}

}  // namespace engine
