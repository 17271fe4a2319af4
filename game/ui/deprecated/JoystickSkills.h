#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class RectTransform;
}

namespace game {

class SkillSlotUI;

// A joystick between skill buttons. It presses the buttons onto which its knob is pushed.
class JoystickSkills : public engine::Component,
                       public engine::IPointerDown,
                       public engine::IDrag,
                       public engine::IPointerUp {
 public:
  void UpdateSkills(engine::Vector2 knob, const engine::PointerEvent& event);

  void OnPointerDown(const engine::PointerEvent& event) override { OnDrag(event); }
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<JoystickSkills>& d);

 private:
  void Hold(std::size_t index, bool hold, const engine::PointerEvent& event);

  engine::Ref<engine::RectTransform> joystick;
  engine::Ref<engine::RectTransform> handler;
  std::vector<engine::Ref<SkillSlotUI>> skillButtons;
  std::vector<bool> held;  // which buttons this joystick presses now
};

}  // namespace game
