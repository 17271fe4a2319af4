/*
 * Makes a button answer the Enter key too, by adding a KeyPress whose list holds just that key.
 */
#include "game/presentation/interface/buttons/MainButton.h"

#include "engine/canvas/KeyPress.h"
#include "engine/device/InputEvent.h"
#include "engine/object/SceneObject.h"

namespace game {

void MakeMainButton(engine::SceneObject& button) {
  button.Add<engine::KeyPress>([](auto& press) { press.keys = {{engine::Key::Enter, {}}}; });
}

}  // namespace game
