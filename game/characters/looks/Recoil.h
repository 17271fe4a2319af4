#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Animator;
}

namespace game {

struct HitResult;

// Throws a figure back a little when its character is hit, and lets it look hurt unless it is busy.
// Only its picture moves. It sits on the figure, below the character.
class Recoil : public engine::Component {
 public:
  static void Describe(engine::Description<Recoil>& d);

 protected:
  void Wake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void OnDamageTaken(const HitResult& hit);

  float distance = 5;                                  // units
  float duration = 0.16f;                              // seconds until it is back
  std::string hurt = "Hurt";                           // what it plays, of its animator's states
  std::vector<std::string> interrupts{"Idle", "Run"};  // the states that this may end

  engine::Ref<engine::Animator> animator;
  engine::Vector2 home;
  float side = 1;  // as the parent sees it
  float secondsLeft = 0;
};

}  // namespace game
