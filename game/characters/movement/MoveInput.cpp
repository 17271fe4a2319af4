/*
 * Combines a horizontal and a vertical source into one direction for the player. The objects of
 * both sources are switched on and off together with this component.
 */
#include "game/characters/movement/MoveInput.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(MoveInput);
ENGINE_CLASS(MoveInputX);
ENGINE_CLASS(MoveInputY);
ENGINE_CLASS(DefaultPlayerInput);

void DefaultPlayerInput::Describe(engine::Description<DefaultPlayerInput>& d) {
  d.Field("moveInputX", &DefaultPlayerInput::moveInputX)
      .Field("moveInputY", &DefaultPlayerInput::moveInputY);
}

engine::Vector2 DefaultPlayerInput::GetInput() {
  // Without a vertical source, y stays 0, which GroundWalk takes as no wish to jump.
  return {DirectionX(), moveInputY ? moveInputY->GetInputY() : 0};
}

void DefaultPlayerInput::OnEnable() { Show(true); }
void DefaultPlayerInput::OnDisable() { Show(false); }

void DefaultPlayerInput::Show(bool shown) {
  if (moveInputX) moveInputX->Object().SetActive(shown);
  if (moveInputY) moveInputY->Object().SetActive(shown);
}

}  // namespace game
