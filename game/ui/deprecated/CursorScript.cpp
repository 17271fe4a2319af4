/*
 * Moves its object to the pointer in every update, reading the position afresh from the Input
 * service.
 */
#include "game/ui/deprecated/CursorScript.h"

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(CursorScript);

void CursorScript::Update() {
  Object().SetPosition(World().Get<engine::Input>().PointerPosition());
}

}  // namespace game
