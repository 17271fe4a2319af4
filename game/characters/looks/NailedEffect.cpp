#include "game/characters/looks/NailedEffect.h"

#include <algorithm>
#include <optional>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/picture/Sprite.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/HitData.h"
#include "game/foundation/Rectangles.h"

namespace game {

ENGINE_CLASS(NailedEffect);
ENGINE_CLASS(NailedEffectV2);

namespace {

constexpr float lifeTime = 5;

constexpr float tip = 10;  // from an arrow's middle

// Near the middle of its shape: a goblin fills only two thirds of that, and it would hang in the
// air above his head.
engine::Vector2 PlaceInBody(const engine::Collider& body, engine::Vector2 way,
                            engine::Vector2 position) {
  const engine::Rect shape = body.Bounds();
  const engine::Vector2 most = {shape.Width() / 4, shape.Height() / 8};
  const engine::Vector2 point = position + way * tip;
  return position + Clamp(point, shape.Center() - most, shape.Center() + most) - point;
}

// Never deeper than this, however far its last step took it: boards are thin. Nowhere when it has
// only grazed a corner.
std::optional<engine::Vector2> PlaceInGround(const engine::Collider& ground, engine::Vector2 way,
                                             engine::Vector2 position) {
  constexpr float depth = 5;
  constexpr float behind = 20;
  const auto hits = engine::World::Current().Get<engine::Physics>().Ray(
      position - way * behind, way, behind + tip, engine::Physics::Mask(ground.Object().Layer()));
  const auto hit = std::ranges::find(hits, &ground, &engine::RayHit::collider);
  if (hit == hits.end()) return std::nullopt;
  return hit->distance > 0 ? hit->point + way * (depth - tip) : position;
}

// Whether it holds there.
bool Stick(engine::SceneObject& projectile, engine::Collider& target, engine::Vector2 scale,
           float rotation, engine::Vector2 position) {
  const bool inGround = IsGround(target.Object());
  const engine::Vector2 way = engine::Placement::From({}, rotation, {1, 1}).x;
  const auto place = inGround ? PlaceInGround(target, way, position)
                              : std::optional(PlaceInBody(target, way, position));
  if (!place) return false;
  projectile.SetLocalScale(scale);
  projectile.SetRotation(rotation);
  projectile.SetPosition(*place);
  projectile.SetParent(&target.Object());
  // Its tip is in there: before somebody one sees that, in the earth or a gate one doesn't.
  if (auto* picture = projectile.Get<engine::SpriteRenderer>()) {
    picture->SetSortingLayer(inGround ? "Behind" : "Default");
  }
  return true;
}

}  // namespace

void NailedEffect::Spawn(engine::Collider& collider, engine::Ref<engine::Sprite> sprite,
                         engine::Vector2 scale, float rotation, engine::Vector2 spawnPosition) {
  spriteRenderer->SetSprite(sprite);
  // The pool also gives away what sticks in a monster that is put aside.
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffect::End);
  damageable = nullptr;
  if (!Stick(Object(), collider, scale, rotation, spawnPosition)) return End();
  damageable = collider.Object().Get<IDamageable>();
  if (damageable && !damageable->IsAlive()) return End();
  if (damageable) damageable->DeathEvent().Add(this, &NailedEffect::End);
  secondsLeft = lifeTime;
  Object().SetActive(true);
}

void NailedEffect::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) End();
}

void NailedEffect::End() {
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffect::End);
  damageable = nullptr;
  spriteRenderer->SetSprite(nullptr);
  Object().SetActive(false);
  if (Pooler* pool = Pooler::Instance()) Object().SetParent(&pool->Object());
}

void NailedEffectV2::Spawn(engine::Collider& collider, engine::Vector2 scale, float rotation,
                           engine::Vector2 spawnPosition) {
  if (!Stick(Object(), collider, scale, rotation, spawnPosition)) return Release();
  damageable = collider.Object().Get<IDamageable>();
  if (damageable && !damageable->IsAlive()) return Release();
  if (damageable) damageable->DeathEvent().Add(this, &NailedEffectV2::Release);
  secondsLeft = lifeTime;
  Object().SetActive(true);
}

void NailedEffectV2::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) Release();
}

void NailedEffectV2::OnPoolEnd() {
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffectV2::Release);
  damageable = nullptr;
  Object().SetActive(false);
}

void NailedEffect::Describe(engine::Description<NailedEffect>& d) {
  d.Needed("spriteRenderer", &NailedEffect::spriteRenderer);
}

}  // namespace game
