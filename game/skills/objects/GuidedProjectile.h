#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/time/Routine.h"
#include "game/characters/IPlace.h"

namespace game {

// Flies straight to a point, whatever is in between, and hits nobody: a meteor before it strikes,
// an arrow shot into the sky. Lingers there for a moment.
class GuidedProjectile : public PlacePoolable {
 public:
  // Tells when it has arrived.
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

// Turns its object at random when content says so.
class RandomRotationSetter : public engine::Component {
 public:
  void Rotate();

  static void Describe(engine::Description<RandomRotationSetter>& d);

 private:
  float min = -30;
  float max = 60;
};

}  // namespace game
