#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Animator;
}

namespace game {

struct HitResult;

// Makes hits feel heavy: the target and a close attacker freeze for a moment, and the target is
// pushed back. The heavier the hit, the longer the freeze and the farther the push. Only the
// sprites freeze and move, not the bodies. Afterwards the animations run faster until they have
// caught up, so that the next hit is seen when it lands. Belongs on the object with the sprite,
// below the character.
class HitStop : public engine::Component {
 public:
  static void Describe(engine::Description<HitStop>& d);

  // Freezes the animation at its current frame.
  void Halt(float seconds);
  // Moves the position to which the sprite returns after a push. `by` is in the parent's
  // coordinates.
  void Shift(engine::Vector2 by);

 protected:
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void OnDamageTaken(const HitResult& hit);
  void SetPace(float pace);

  // In each of these pairs, x is for the lightest hit and y for the heaviest.
  engine::Vector2 distance{3, 10};                     // world units
  engine::Vector2 duration{0.14f, 0.26f};              // seconds until the sprite is back
  engine::Vector2 halt{0.03f, 0.1f};                   // seconds that the animation freezes
  std::string hurt = "Hurt";                           // the animator's state that plays on a hit
  std::vector<std::string> interrupts{"Idle", "Run"};  // the states that `hurt` may interrupt

  engine::Ref<engine::Animator> animator;
  engine::Vector2 home;
  float push = 0;  // distance of the push, in the parent's coordinates
  float returnsIn = 1;
  float returnLeft = 0;
  float haltLeft = 0;
  float behind = 0;  // seconds that the animation has to catch up
};

}  // namespace game
