#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/ILocation.h"
#include "game/characters/Side.h"

namespace engine {
class Body;
}

namespace game {

// A thrown bottle or stone, whose arc ends at a given point. Calls onTouch for each collider that
// it touches. This callback decides what happens, and releases the projectile.
class ManualScatterProjectile : public LocationPoolable {
 public:
  using TriggerCalback = std::function<void(engine::Collider&, engine::Vector2)>;

  // The projectile flies through friends of the thrower.
  void Spawn(engine::Vector2 start, engine::Vector2 end, float gravityScale, float newLifetime,
             game::Side ownSide, TriggerCalback onTouch);
  // The velocity with which to throw a projectile from `start`, so that it falls to `end`.
  static engine::Vector2 CalculateVelocity(engine::Vector2 start, engine::Vector2 end,
                                           float gravityScale);

  engine::AuthoredEvent<> SpawnEvent;

  static void Describe(engine::Description<ManualScatterProjectile>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::Body> body;
  float secondsLeft = 0;
  game::Side side = game::Side::None;
  TriggerCalback triggerCalback;
};

}  // namespace game
