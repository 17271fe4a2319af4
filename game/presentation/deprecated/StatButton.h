#pragma once

#include "engine/canvas/Button.h"

namespace game {

// A button that goes on clicking while it is held, for adding many points one by one. In real time.
class StatButton : public engine::Button {
 public:
  static constexpr float firstWait = 0.5f;  // seconds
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
