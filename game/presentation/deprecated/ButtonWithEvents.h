#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
}

namespace game {

// Raises one event when its button becomes interactable, and another when the button is no longer
// interactable. In the JSON, these events are used to change the look of other elements.
class ButtonWithEvents : public engine::Component {
 public:
  engine::AuthoredEvent<> onBecameInteractive;
  engine::AuthoredEvent<> onBecameNonInteractive;

  bool Interactable() const;
  void SetInteractable(bool value);

  static void Describe(engine::Description<ButtonWithEvents>& d);

 private:
  engine::Ref<engine::Button> button;
};

}  // namespace game
