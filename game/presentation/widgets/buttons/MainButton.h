#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// Makes the Enter key press this button. Call this for buttons that code creates, usually for the
// first in a row. Buttons in the JSON have a Hotkey component instead; the object template
// "button_gold" already includes one.
void MakeMainButton(engine::SceneObject& button);

}  // namespace game
