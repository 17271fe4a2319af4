/*
 * Gives objects three separate reactions to a death: fading out, keeping an animator flag current
 * and raising an event. Despawnable asks its character in each Update whether it is dead, while
 * the other two subscribe to the death event in Awake and do nothing until it fires.
 */
#include "game/characters/deprecated/DeathReactions.h"

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/RequireComponent.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundChecker.h"

namespace game {

ENGINE_CLASS(Despawnable);
ENGINE_CLASS(UpdateGroundedAnimatorOnDeath);
ENGINE_CLASS(DeathCallbackReceiver);

void Despawnable::Describe(engine::Description<Despawnable>& d) {
  d.Field("despawnTime", &Despawnable::despawnTime);
}

void Despawnable::Awake() { character = &RequireComponent<Character>(*this); }

void Despawnable::Update() {
  // Any frame in which the character lives sets the timer back to 0, so a revival before the fade
  // restarts the full wait. With despawnTime 10, a timer of exactly 10 still waits.
  timer = character->Dead() ? timer + Time().Delta() : 0;
  if (fading || timer <= despawnTime) return;
  fading = true;
  character->Fade();
}

void UpdateGroundedAnimatorOnDeath::Describe(
    engine::Description<UpdateGroundedAnimatorOnDeath>& d) {
  d.Field("damageable", &UpdateGroundedAnimatorOnDeath::damageable)
      .Needed("animator", &UpdateGroundedAnimatorOnDeath::animator)
      .Needed("groundChecker", &UpdateGroundedAnimatorOnDeath::groundChecker);
}

void UpdateGroundedAnimatorOnDeath::Awake() {
  damageable->DeathEvent().Add(this, &UpdateGroundedAnimatorOnDeath::OnDeath);
}

void UpdateGroundedAnimatorOnDeath::OnDeath() { StartRoutine(KeepShowing()); }

// Runs as a routine from the death until IsAlive() is true again, so a revival ends it without
// further calls.
engine::Routine UpdateGroundedAnimatorOnDeath::KeepShowing() {
  while (!damageable->IsAlive()) {
    animator->SetBool("Ground", groundChecker->CheckGrounded());
    co_yield engine::NextStep{};
  }
}

void DeathCallbackReceiver::Describe(engine::Description<DeathCallbackReceiver>& d) {
  d.Needed("_damageable", &DeathCallbackReceiver::damageable)
      .Field("_event", &DeathCallbackReceiver::event);
}

void DeathCallbackReceiver::Awake() {
  damageable->DeathEvent().Add(this, &DeathCallbackReceiver::OnDeath);
}

}  // namespace game
