/*
 * Turns a drag on a joystick into presses and releases of the skill buttons around it. Each drag
 * event moves the knob and then compares its position with every button. Hold passes on only the
 * changes, for which it remembers the last state of each button. Lifting the finger centers the
 * knob and releases what is still held.
 */
#include "game/ui/deprecated/JoystickSkills.h"

#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/ui/controls/MoveControls.h"
#include "game/ui/skills/SkillButtons.h"

namespace game {
namespace {

// The joystick presses a skill button while the knob is within this distance of the button's
// middle.
constexpr float reach = 20;

}  // namespace

ENGINE_CLASS(JoystickSkills);

void JoystickSkills::Describe(engine::Description<JoystickSkills>& d) {
  d.Needed("joystick", &JoystickSkills::joystick)
      .Needed("handler", &JoystickSkills::handler)
      .Field("skillButtons", &JoystickSkills::skillButtons);
}

void JoystickSkills::OnDrag(const engine::PointerEvent& event) {
  PushKnob(*joystick, *handler, event);
  UpdateSkills(handler->AnchoredPosition(), event);
}

void JoystickSkills::UpdateSkills(engine::Vector2 knob, const engine::PointerEvent& event) {
  for (std::size_t i = 0; i < skillButtons.size(); ++i) {
    // Anchored positions are compared directly, so the knob and the buttons need a common origin.
    // A knob at (85, 0) is 15 away from a button at (100, 0) and presses it; at exactly 20 it
    // doesn't.
    const auto& button = skillButtons[i]->Object().GetOrAdd<engine::RectTransform>();
    Hold(i, (button.AnchoredPosition() - knob).Length() < reach, event);
  }
}

void JoystickSkills::OnPointerUp(const engine::PointerEvent& event) {
  handler->SetAnchoredPosition({});
  for (std::size_t i = 0; i < skillButtons.size(); ++i) Hold(i, false, event);
}

void JoystickSkills::Hold(std::size_t index, bool hold, const engine::PointerEvent& event) {
  // Makes room before the index is used; new entries start as false, which means not held.
  held.resize(skillButtons.size());
  if (held[index] == hold) return;
  held[index] = hold;
  if (hold) {
    skillButtons[index]->OnPointerDown(event);
  } else {
    skillButtons[index]->OnPointerUp(event);
  }
}

}  // namespace game
