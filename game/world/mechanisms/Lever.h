#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

ENGINE_ENUM(LeverState, int, Left, Right);

// A lever that the hero pulls to one side and back to the other. Each side raises its own event.
class Lever : public engine::Component, public IInteractable {
 public:
  using State = LeverState;

  int Order() const override { return 100; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player&) override { Switch(); }
  void Switch();
  State CurrentState() const { return state; }

  engine::AuthoredEvent<> LeftEvent;
  engine::AuthoredEvent<> RightEvent;

  static void Describe(engine::Description<Lever>& d);

 private:
  State state = State::Left;
  bool once = false;  // after the first use, the lever can't be used again
  engine::Ref<engine::Sprite> icon;
};

}  // namespace game
