#pragma once

namespace engine {
class SceneObject;
}

namespace game {

// Lets Enter press the first of several buttons that are made while the game runs. Content gives
// the others a Hotkey of their own, or starts from "button_gold", which has it.
void MakeMainButton(engine::SceneObject& button);

}  // namespace game
