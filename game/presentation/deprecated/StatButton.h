#pragma once

#include "engine/canvas/Button.h"

namespace game {

// A button that repeats its click while it is held, to add many points one by one. Works in real
// time.
class StatButton : public engine::Button {
 public:
  static constexpr float firstWait = 0.5f;  // seconds, like nextWait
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
