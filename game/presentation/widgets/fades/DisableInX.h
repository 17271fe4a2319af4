#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Animator;
}

namespace game {

// Whenever its object is enabled, restarts the object's animation, and deactivates the object after
// disableTime. The countdown goes on even if the object is disabled in the meantime.
class DisableInX : public engine::Component {
 public:
  float disableTime = 0;  // seconds

  static void Describe(engine::Description<DisableInX>& d);

 protected:
  void OnEnable() override;
  void RestartAnimation();

 private:
  engine::Ref<engine::Animator> anim;
};

}  // namespace game
