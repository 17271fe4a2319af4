#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Label;
}

namespace game {

// Counts hits that follow each other within a second, and shows a damage factor that grows with
// them. The factor is only shown: it doesn't change the damage.
class Combo : public engine::Component {
 public:
  void OnHit();

  static void Describe(engine::Description<Combo>& d);

 protected:
  void Update() override;

 private:
  engine::Routine TextAnim();

  engine::Ref<engine::Label> ComboText;
  int ComboNumber = 0;
  float DamageIncreased = 1;
  float ComboTimer = 0;  // seconds since the last hit
  bool RoutineIsTrue = false;
};

}  // namespace game
