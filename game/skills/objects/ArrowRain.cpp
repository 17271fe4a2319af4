/*
 * Rains arrows on one spot and damages the enemies under it at a fixed interval. Spawn fills
 * duration and hit, then starts three routines that run side by side: one for the particles and
 * the end, one for the damage, one for the sounds. They share duration, which Update counts down,
 * so lowering it ends all of them sooner.
 */
#include "game/skills/objects/ArrowRain.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(RainOfArrows);

namespace {

constexpr float fallingTime = 0.75f;
constexpr float lastArrows = 0.5f;  // seconds until the arrows in the air have landed

}  // namespace

void RainOfArrows::Describe(engine::Description<RainOfArrows>& d) {
  d.Field("particleSystem", &RainOfArrows::particleSystem)
      .Needed("overlapTrigger", &RainOfArrows::overlapTrigger)
      .Field("audioSource", &RainOfArrows::audioSource)
      .Field("range", &RainOfArrows::range);
}

void RainOfArrows::Spawn(engine::Vector2 position, Character& attacker, float damageMultip,
                         float seconds, float hitEvery, EffectFactory effects) {
  duration = seconds;
  Object().SetPosition(position);
  Object().SetActive(true);
  if (particleSystem) particleSystem->Play();
  hit = {&attacker, damageMultip, AttackType::Range, DamageType::Physic, std::move(effects)};
  hit.ofArea = true;
  StartRoutine(Show());
  StartRoutine(Hit(hitEvery));
  StartRoutine(Sound());
}

void RainOfArrows::Update() {
  duration -= Time().Delta();
  // min can only shorten the rain: with 3 s left it drops to 0.5, with 0.2 s left it stays at 0.2.
  if (hit.Orphaned()) duration = std::min(duration, lastArrows);
}

// For a rain of 3 s, the particles stop after 2.5 s and the object goes inactive 1 s later. It
// outlives duration by 0.5 s, so Hit can finish.
engine::Routine RainOfArrows::Show() {
  constexpr float lingers = 1;
  while (duration > lastArrows) co_yield engine::NextFrame{};
  if (particleSystem) particleSystem->Stop();
  co_yield engine::Seconds{lingers};
  Object().SetActive(false);
}

engine::Routine RainOfArrows::Hit(float hitEvery) {
  constexpr float shakePower = 3;
  co_yield engine::Seconds{fallingTime};
  // With 3 s and a hitEvery of 0.5, the hits fall at about 0.75, 1.25, 1.75, 2.25 and 2.75 s. A
  // rain shorter than fallingTime hits nobody.
  while (duration > 0) {
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      auto* target = each->Object().Get<IDamageable>();
      if (target && CanBeAttackedBy(*target, hit.Side())) target->TakeDamage(hit.Again());
      GlobalEvents::CallShake(shakePower, Object().Position());
    }
    co_yield engine::Seconds{hitEvery};
  }
}

engine::Routine RainOfArrows::Sound() {
  constexpr float quietEnd = 0.25f;
  co_yield engine::Seconds{fallingTime};
  while (duration > quietEnd) {
    co_yield engine::Seconds{engine::SharedRandom().Range(range.x, range.y)};
    if (audioSource) AudioManager::PlayOneShot(audioSource);
  }
}

}  // namespace game
