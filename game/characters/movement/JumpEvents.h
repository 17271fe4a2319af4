#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

class AutomaticGroundChecker;

// Tells content when its object leaves the ground with a jump, and when it comes down on it. Small
// bumps don't count.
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
  float fallSpeed = 0;  // the highest since it left the ground, in units a second
  bool inAir = false;
};

}  // namespace game
