/*
 * Strikes one target with lightning, then hands the chain to a new bolt at that target. Initialize
 * stores the chain and starts Strike, which picks a target with FindTarget, damages it and, while
 * charges remain, takes the next bolt from the pool. Place a bolt before calling Initialize, or it
 * searches in the wrong spot. Copies of the chain share one alreadyDamaged list, so a later bolt
 * skips what an earlier one struck.
 */
#include "game/skills/objects/ChainLightning.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Pools.h"
#include "game/presentation/scenery/Stretching.h"

namespace game {

ENGINE_CLASS(ChainLightning);

void ChainLightning::Describe(engine::Description<ChainLightning>& d) {
  d.Needed("stretcher", &ChainLightning::stretcher)
      .Needed("overlapTrigger", &ChainLightning::overlapTrigger)
      .Field("hitEffect", &ChainLightning::hitEffect);
}

void ChainLightning::Initialize(Chain struck, engine::Vector2 from) {
  chain = std::move(struck);
  StartRoutine(Strike(from));
}

IDamageable* ChainLightning::FindTarget() const {
  IDamageable* nearest = nullptr;
  // `least` describes the best target so far: whether it is an object, such as a crate, and how far
  // away it is. Any character in reach is better than the nearest object.
  std::pair<bool, float> least;
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* damageable = each->Object().Get<IDamageable>();
    if (!damageable || !CanBeAttackedBy(*damageable, chain.hit.Side())) continue;
    if (Ignores(chain.alreadyDamaged, *damageable)) continue;
    const std::pair order(damageable->IsDestructible(),
                          Distance(damageable->Position(), Object().Position()));
    // Pairs compare the bool first, and false is less than true: a character at 200 gives (false,
    // 200) and beats a crate at 50 with (true, 50). On a tie, the one found first stays.
    if (nearest && order >= least) continue;
    nearest = damageable;
    least = order;
  }
  return nearest;
}

engine::Routine ChainLightning::Strike(engine::Vector2 start) {
  constexpr float shakePower = 5;
  // Held as a Ref because the target may be gone after the wait below. The chain then ends with
  // this bolt.
  engine::Ref<IDamageable> target = FindTarget();
  if (!target) {
    Object().SetActive(false);
    co_return;
  }
  stretcher->StretchBetween(start, target->Position());
  ShowHit(hitEffect, target->Position());
  GlobalEvents::CallShake(shakePower, target->Position());
  AddTo(chain.alreadyDamaged, *target);
  target->TakeDamage(chain.hit.Again());
  co_yield engine::Seconds{0.1};
  if (!target) engine::LogInfo("damageable == null");
  if (target && chain.charges > 0) {
    // Counted down before the chain is passed on: with 2 charges, this bolt passes on 1, the next
    // passes on 0, and the third is the last.
    --chain.charges;
    auto& next = Pooler::GetObject(chain.bolt);
    next.Object().SetPosition(target->Position());
    next.Initialize(chain, target->Position());
  }
  co_yield engine::Seconds{0.5};
  Object().SetActive(false);
}

}  // namespace game
