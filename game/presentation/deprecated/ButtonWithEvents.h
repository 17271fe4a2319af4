#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Button;
}

namespace game {

// Tells when its button becomes usable or stops being so, for what else should show it.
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
