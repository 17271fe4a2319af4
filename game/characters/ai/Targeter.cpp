#include "game/characters/ai/Targeter.h"

#include <algorithm>
#include <cmath>

#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

engine::Vector2 Targeter::GetShotStart(engine::Vector2 start, float side,
                                       engine::Vector2 size) const {
  constexpr float ahead = 48;
  constexpr float slope = 0.5f;  // of the normal: up a slope one aims as everywhere
  constexpr float step = 3;
  constexpr float overhead = 4;          // as far as arms reach
  constexpr engine::Vector2 room{0, 4};  // no shot flies quite straight
  if (!owner->Collider()) return start;
  auto isFree = [&](engine::Vector2 from) {
    const auto hits = engine::World::Current().Get<engine::Physics>().BoxCast(
        from, size + room, {side, 0}, ahead, PhysicalLayers::CollideLayers);
    float toEnemy = ahead;
    for (const engine::RayHit& hit : hits) {
      const auto* enemy = hit.collider->Object().Get<IDamageable>();
      if (!enemy || !CanBeAttackedBy(*enemy, owner->Side())) continue;
      toEnemy = std::min(toEnemy, std::abs(enemy->Position().x - from.x));
    }
    return std::ranges::none_of(hits, [toEnemy](const engine::RayHit& hit) {
      return IsGround(hit.collider->Object()) && !hit.collider->IsTrigger() &&
             !hit.collider->IsOneWay() && hit.distance < toEnemy && std::abs(hit.normal.y) < slope;
    });
  };
  const float highest = owner->Collider()->Bounds().max.y + overhead;
  for (engine::Vector2 from = start; from.y <= highest; from.y += step) {
    if (isFree(from)) return from;
  }
  return start;
}

engine::SceneObject* Targeter::CanHitEnemy(engine::Vector2 start, engine::Vector2 size,
                                           engine::Vector2 direction, float distance) const {
  auto hits = engine::World::Current().Get<engine::Physics>().BoxCast(
      start, size, direction, distance, PhysicalLayers::AttackLayers);
  std::erase_if(hits, [this](const engine::RayHit& hit) {
    auto* damageable = hit.collider->Object().Get<IDamageable>();
    return !damageable || !CanBeAttackedBy(*damageable, owner->Side());
  });
  std::ranges::stable_sort(
      hits, {}, [start](const engine::RayHit& hit) { return Distance(hit.point, start); });
  for (const engine::RayHit& hit : hits) {
    engine::SceneObject& target = hit.collider->Object();
    if (GamePhysics::NoObstacles(start, target.Position())) return &target;
  }
  return nullptr;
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
  auto* ahead = CanHitEnemy(projectileStart, projectileSize, velocity, distance);
  if (ahead && ahead == CanHitEnemy(projectileStart, checkAreaSize, velocity, distance)) return;
  engine::Vector2 from = checkAreaStart.value_or(projectileStart);
  if (auto* target = CanHitEnemy(from, checkAreaSize, velocity, distance)) {
    velocity = GetFaceTargetVelocity(velocity, projectileStart, target->Position());
  }
}

}  // namespace game
