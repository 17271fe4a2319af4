#pragma once

#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class IDamageable;
class OverlapTrigger;
struct HitData;

// Steers a projectile towards an enemy that it chooses by itself, among those inside a shape around
// it. With nobody there it flies on straight.
class AimingModule {
 public:
  // False, with an error in the log, when the projectile has no shape to search with.
  bool Enable(engine::Body& flyingBody, float speed, float turnSpeed, float delayBefore);
  void Disable() { *this = {}; }
  bool Enabled() const { return enabled; }
  bool HasTarget() const;
  // In every physics step.
  void Step(const HitData& hit);

 private:
  void Seek(const HitData& hit);

  bool enabled = false;
  engine::Ref<engine::Body> body;
  engine::Ref<OverlapTrigger> trigger;
  float moveSpeed = 0;
  float rotateSpeed = 0;  // degrees a second for what lies at its side
  float delay = 0;
  float seekTimer = 0;
  engine::Ref<IDamageable> target;
};

}  // namespace game
