#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class AutomaticGroundChecker;

// Raises events when its object jumps off the ground and when it lands. Content files (JSON) can
// connect these events, for example to sounds. Small bumps don't count.
class JumpEvents : public engine::Component {
 public:
  engine::AuthoredEvent<> jumped;
  engine::AuthoredEvent<> landed;

  static void Describe(engine::Description<JumpEvents>& d);

 protected:
  void Awake() override;
  void FixedStep() override;

 private:
  void OnGroundChanged(bool grounded);

  engine::Ref<engine::Body> body;
  engine::Ref<AutomaticGroundChecker> groundChecker;
  float fallSpeed = 0;  // highest value since leaving the ground, in world units per second
  bool inAir = false;
};

}  // namespace game
