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

// Gives blows their weight: both figures halt for a moment, and the one that is hit is thrown back,
// the further the heavier the blow. Only pictures halt and move, and they catch up at once, so that
// the next blow is seen when it lands. It sits on the figure, below the character.
class HitStop : public engine::Component {
 public:
  static void Describe(engine::Description<HitStop>& d);

  // Holds the picture that is shown.
  void Halt(float seconds);
  // Moves the place to which it returns, as its parent sees it.
  void Shift(engine::Vector2 by);

 protected:
  void Awake() override;
  void LateUpdate() override;
  void OnDisable() override;

 private:
  void OnDamageTaken(const HitResult& hit);
  void SetPace(float pace);

  // Each for the lightest and the heaviest blow.
  engine::Vector2 distance{3, 10};                     // units
  engine::Vector2 duration{0.14f, 0.26f};              // seconds until it is back
  engine::Vector2 halt{0.03f, 0.1f};                   // seconds
  std::string hurt = "Hurt";                           // what it plays, of its animator's states
  std::vector<std::string> interrupts{"Idle", "Run"};  // the states that this may end

  engine::Ref<engine::Animator> animator;
  engine::Vector2 home;
  float thrown = 0;  // units, as the parent sees it
  float returnsIn = 1;
  float returnLeft = 0;
  float haltLeft = 0;
  float behind = 0;  // seconds that the picture has to catch up
};

}  // namespace game
