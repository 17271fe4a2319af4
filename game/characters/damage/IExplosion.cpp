/*
 * Shared helpers for explosions: ignore lists, fetching an instance from the right pool, and
 * measuring a collider for aiming.
 */
#include "game/characters/damage/IExplosion.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "game/foundation/Pools.h"

namespace game {

// A null list ignores nobody.
bool Ignores(const IgnoreList& list, IDamageable& target) {
  return list && std::ranges::find(*list, engine::Ref(&target)) != list->end();
}

void AddTo(const IgnoreList& list, IDamageable& target) {
  if (list) list->push_back(&target);
}

// The template must not be null. If it has a PoolableV3, the object is fetched by that type, and
// must also have an IExplosion, which is then looked up on it.
IExplosion& GetInstance(const engine::TemplateOf<IExplosion>& explosion) {
  if (!explosion.Get()->Has<PoolableV3>()) return Pooler::GetObject(explosion);
  auto& pooled = PoolerV3::GetObject(engine::TemplateOf<PoolableV3>(explosion.Get()));
  return pooled.Object().GetRequired<IExplosion>();
}

engine::Vector2 GetAimingSize(const engine::Collider* collider) {
  if (auto* box = dynamic_cast<const engine::BoxCollider*>(collider)) return box->Size();
  if (auto* capsule = dynamic_cast<const engine::CapsuleCollider*>(collider)) {
    return capsule->Size();
  }
  if (auto* circle = dynamic_cast<const engine::CircleCollider*>(collider)) {
    return {circle->Radius() / 2, circle->Radius() / 2};
  }
  // Reached for null, too, because a dynamic_cast of a null pointer gives null.
  return {};
}

}  // namespace game
