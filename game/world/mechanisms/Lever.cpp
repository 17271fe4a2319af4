/*
 * Switches a lever between two sides and raises the event of the new side. It starts on the left,
 * so the first pull raises RightEvent.
 */
#include "game/world/mechanisms/Lever.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(Lever);

IInteractable::Data Lever::InteractableData() const {
  return {Localize("Switch"), {1, 1, 1}, icon};
}

void Lever::Switch() {
  if (once) RequireComponent<engine::Collider>(*this).SetEnabled(false);
  if (state == State::Right) {
    // The state changes before the event, so that a handler that asks CurrentState gets the new
    // side.
    state = State::Left;
    LeftEvent();
  } else {
    state = State::Right;
    RightEvent();
  }
}

void Lever::Describe(engine::Description<Lever>& d) {
  d.Field("icon", &Lever::icon)
      .Field("once", &Lever::once)
      .Field("LeftEvent", &Lever::LeftEvent)
      .Field("RightEvent", &Lever::RightEvent)
      .Method("Switch", &Lever::Switch);
}

}  // namespace game
