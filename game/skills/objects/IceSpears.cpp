/*
 * Lifts spears out of the ground and damages the enemies among them once. Initialize must place
 * the object before it starts Rise, because Rise takes the current position as the bottom of the
 * movement. After the hit, the spears stay for a second before the object is deactivated.
 */
#include "game/skills/objects/IceSpears.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"

namespace game {

ENGINE_CLASS(IceSpears);

void IceSpears::Describe(engine::Description<IceSpears>& d) {
  d.Needed("overlapTrigger", &IceSpears::overlapTrigger);
}

void IceSpears::Initialize(const HitData& newHit, engine::Vector2 position, engine::Vector2 scale) {
  hit = newHit;
  Object().SetPosition(position);
  Object().SetLocalScale(scale);
  Object().SetActive(true);
  StartRoutine(Rise());
}

engine::Routine IceSpears::Rise() {
  constexpr float height = 100, riseTime = 0.2f, stayTime = 1;
  constexpr float shakeAtFirst = 20, shakeAtHit = 10;
  const engine::Vector2 start = Object().Position();
  GlobalEvents::CallShake(shakeAtFirst, start);
  for (float elapsed = 0; elapsed < riseTime;) {
    co_yield engine::NextFrame{};
    elapsed += Time().Delta();
    // The last frame may pass the top: with frames of 0.03 s, the seventh brings elapsed to 0.21
    // and the height to 105.
    Object().SetPosition(start + engine::Vector2{0, height * elapsed / riseTime});
  }
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* target = each->Object().Get<IDamageable>();
    if (target && CanBeAttackedBy(*target, hit.Side())) target->TakeDamage(hit);
  }
  GlobalEvents::CallShake(shakeAtHit, Object().Position());
  co_yield engine::Seconds{stayTime};
  // Cleared so that the inactive object doesn't hold on to the attacker and the effects.
  hit = {};
  Object().SetActive(false);
}

}  // namespace game
