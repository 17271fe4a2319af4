#pragma once

#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class IDamageable;
class OverlapTrigger;
struct HitData;

// Steers a projectile towards a random enemy inside a shape around the projectile. If there is no
// enemy, the projectile flies straight on.
class AimingModule {
 public:
  // Returns false and logs an error if the projectile has no OverlapTrigger to search with.
  bool Enable(engine::Body& flyingBody, float speed, float turnSpeed, float delayBefore);
  void Disable() { *this = {}; }
  bool Enabled() const { return enabled; }
  bool HasTarget() const;
  // Call this in every physics step.
  void Step(const HitData& hit);

 private:
  void Seek(const HitData& hit);

  bool enabled = false;
  engine::Ref<engine::Body> body;
  engine::Ref<OverlapTrigger> trigger;
  float moveSpeed = 0;
  float rotateSpeed = 0;  // degrees per second; see SteerTowards
  float delay = 0;
  float seekTimer = 0;
  engine::Ref<IDamageable> target;
};

}  // namespace game
