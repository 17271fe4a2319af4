#pragma once

#include "engine/canvas/Button.h"

namespace game {

// A button that repeats its click while it is held, so that the player can add many points quickly.
// Works in real time.
class StatButton : public engine::Button {
 public:
  // Seconds until the click is repeated for the first time, and seconds between all later
  // repetitions.
  static constexpr float firstWait = 0.5f;
  static constexpr float nextWait = 0.05f;

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<StatButton>& d);

 protected:
  void Update() override;

 private:
  bool hold = false;
  float holdTimer = 0;
  float putPointsTimer = 0;
};

}  // namespace game
