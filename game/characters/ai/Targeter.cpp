#include "game/characters/ai/Targeter.h"

#include <algorithm>
#include <cmath>

#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// Whether the shot can reach the target without changing its direction. It can't if, for example,
// the target stands on a step: a horizontal shot at its feet would hit the edge of that step.
bool IsOpenAhead(engine::Vector2 start, engine::Vector2 velocity, engine::Vector2 target,
                 float thickness) {
  constexpr float margin = 4;  // world units, since shots deviate a little
  const engine::Vector2 way = velocity.Normalized() * Distance(start, target);
  return CanShoot(start, start + way, thickness + margin);
}

}  // namespace

std::pair<bool, float> AimingOrder(const IDamageable& target, float distance) {
  const bool isBarrel = target.Side() == Side::None && target.Reachable();
  return {target.IsDestructible() && !isBarrel, distance};
}

engine::Vector2 Targeter::GetShotStart(engine::Vector2 start, float side,
                                       engine::Vector2 size) const {
  constexpr float step = 3;
  constexpr float overhead = 4;  // world units that the shooter's arms reach above its head
  if (!owner->Collider()) return start;
  const float highest = owner->Collider()->Bounds().max.y + overhead;
  for (engine::Vector2 from = start; from.y <= highest; from.y += step) {
    if (!IsEdgeAhead(from, size, side, owner->Side())) return from;
  }
  return start;
}

Targeter::Aim Targeter::FindAim(engine::Vector2 start, engine::Vector2 size,
                                engine::Vector2 direction, float distance, float thickness) const {
  // How high a target's head is above its middle, as a fraction of the target's height. Shots aim
  // at the head if they can't hit the middle. Example: the shooter stands on a ledge, and the edge
  // of the ledge covers all but the head of a target below.
  constexpr float head = 0.45f;
  auto hits = engine::World::Current().Get<engine::Physics>().BoxCast(
      start, size, direction, distance, PhysicalLayers::AttackLayers);
  std::erase_if(hits, [this](const engine::RayHit& hit) {
    auto* damageable = hit.collider->Object().Get<IDamageable>();
    return !damageable || !CanBeAttackedBy(*damageable, owner->Side());
  });
  std::ranges::stable_sort(hits, {}, [start](const engine::RayHit& hit) {
    return AimingOrder(hit.collider->Object().GetRequired<IDamageable>(),
                       Distance(hit.point, start));
  });
  for (const engine::RayHit& hit : hits) {
    auto* target = hit.collider->Object().Get<IDamageable>();
    const engine::Vector2 middle = target->Position();
    if (CanShoot(start, middle, thickness)) return {target, middle};
    const engine::Vector2 top = middle + engine::Vector2{0, hit.collider->Bounds().Height() * head};
    if (CanShoot(start, top, thickness)) return {target, top};
  }
  return {};
}

engine::Vector2 Targeter::GetFaceTargetVelocity(engine::Vector2 velocity,
                                                engine::Vector2 projectileStart,
                                                engine::Vector2 target) {
  return (target - projectileStart).Normalized() * std::abs(velocity.x);
}

void Targeter::TryAutoTarget(engine::Vector2& velocity, engine::Vector2 projectileStart,
                             float distance, engine::Vector2 projectileSize,
                             engine::Vector2 checkAreaSize,
                             std::optional<engine::Vector2> checkAreaStart) const {
  const float thickness = projectileSize.y;
  const Aim ahead = FindAim(projectileStart, projectileSize, velocity, distance, thickness);
  const bool seesMiddle = ahead.target && ahead.at == ahead.target->Position();
  if (seesMiddle && IsOpenAhead(projectileStart, velocity, ahead.at, thickness) &&
      ahead.target == CanHitEnemy(projectileStart, checkAreaSize, velocity, distance, thickness)) {
    return;
  }
  const Aim aim = FindAim(checkAreaStart.value_or(projectileStart), checkAreaSize, velocity,
                          distance, thickness);
  if (aim.target) velocity = GetFaceTargetVelocity(velocity, projectileStart, aim.at);
}

}  // namespace game
