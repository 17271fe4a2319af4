#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/characters/ILocation.h"

namespace game {

// Flies straight to a point, through everything, and hits nobody. Stays visible at that point for a
// moment. Used for a meteor before it strikes, and for an arrow shot into the sky.
class GuidedProjectile : public LocationPoolable {
 public:
  // Calls onArrival when the projectile reaches the target.
  void Spawn(engine::Vector2 start, engine::Vector2 target, float speed,
             std::function<void()> onArrival = {});

  static void Describe(engine::Description<GuidedProjectile>& d);

 protected:
  void OnPoolEnd() override;

 private:
  void LookAt(engine::Vector2 target);
  engine::Routine MoveToRoutine(engine::Vector2 target, float speed,
                                std::function<void()> onArrival);

  float disableObjectIn = 1;
  engine::AuthoredEvent<> spawnEvent;
  engine::AuthoredEvent<> endEvent;
};

}  // namespace game
