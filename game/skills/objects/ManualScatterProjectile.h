#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/IPlace.h"
#include "game/characters/Side.h"

namespace engine {
class Body;
}

namespace game {

// A bottle, a stone: thrown so that its arc ends at a point. Tells whom or what it touches; whoever
// threw it decides then, and releases it.
class ManualScatterProjectile : public PlacePoolable {
 public:
  using TriggerCalback = std::function<void(engine::Collider&, engine::Vector2)>;

  // Passes through the thrower's friends.
  void Spawn(engine::Vector2 start, engine::Vector2 end, float gravityScale, float newLifetime,
             game::Side ownSide, TriggerCalback onTouch);
  // With which it gets there under that many times the world's gravity.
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
