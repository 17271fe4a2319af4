#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// Makes the Enter key press this button. Use it for the first of several buttons that code creates.
// Buttons in the JSON have a Hotkey component for this instead; the object template "button_gold"
// already includes one.
void MakeMainButton(engine::SceneObject& button);

}  // namespace game
