#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/time/Routine.h"
#include "game/characters/ILocation.h"
#include "game/characters/damage/HitData.h"

namespace engine {
class Body;
}

namespace game {

ENGINE_ENUM(ReturnableState, std::uint8_t, None, FlyingForth, FlyingBack);
// Whether the blade does damage on its way out, on its way back, or on both.
ENGINE_ENUM(ReturnableDamageMode, std::uint8_t, Both, Forth, Back);

// Flies out, slows down, and comes back to its thrower. Turns back early if a wall or a closed gate
// comes between the blade and the thrower. Hits each enemy once on each way.
class ReturnableBlade : public LocationPoolable {
 public:
  // Negative speeds go to the left.
  void SetSpeed(float speed) { forthSpeed = backSpeed = speed; }
  void SetForthSpeed(float speed) { forthSpeed = speed; }
  void SetBackSpeed(float speed) { backSpeed = speed; }
  void SetFlyDistance(float newDistance) { distance = newDistance; }
  void SetDamageMode(ReturnableDamageMode mode) { damageMode = mode; }
  // Called for each hit that did damage.
  void SetHitCallback(std::function<void()> callback) { hitCallback = std::move(callback); }

  void Spawn(engine::Vector2 position, Character& thrower, float damage, EffectFactory effects) {
    Spawn(position, thrower, damage, effects, effects);
  }
  void Spawn(engine::Vector2 position, Character& thrower, float damage, EffectFactory forth,
             EffectFactory back);

  engine::AuthoredEvent<> ReturnEvent;

  static void Describe(engine::Description<ReturnableBlade>& d);

 protected:
  void OnPoolEnd() override;
  void FixedStep() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  float Ramp() const;
  engine::Routine Fly();
  engine::Routine Return();
  void Begin(ReturnableState way, ReturnableDamageMode harmless);

  engine::Ref<engine::Body> body;
  engine::Ref<engine::Collider> collider;
  engine::AuthoredEvent<> spawnEvent;

  engine::Ref<Character> owner;
  float damageMultip = 0;
  EffectFactory forthEffects;
  EffectFactory backEffects;
  float forthSpeed = 0;
  float backSpeed = 0;
  float distance = 0;
  ReturnableState state = ReturnableState::None;
  ReturnableDamageMode damageMode = ReturnableDamageMode::Both;
  std::function<void()> hitCallback;
};

}  // namespace game
