/*
 * Adds a Hotkey component to the given button and sets its keys to Enter while the component is
 * being added.
 */
#include "game/presentation/widgets/buttons/MainButton.h"

#include "engine/canvas/Hotkey.h"
#include "engine/device/InputEvent.h"
#include "engine/object/SceneObject.h"

namespace game {

void MakeMainButton(engine::SceneObject& button) {
  button.Add<engine::Hotkey>([](auto& press) { press.keys = {{engine::Key::Enter, {}}}; });
}

}  // namespace game
