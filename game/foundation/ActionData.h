#pragma once

#include <string>

#include "engine/object/Event.h"

namespace game {

// Something that can be done with an item, offered as a button: "Consume".
template <class Actor>
struct ActionData {
  std::string Name;
  engine::Delegate<Actor&> Action;
  // Whether the name is what the player reads; otherwise it is the key of a text.
  bool Localized = false;
  // Otherwise the button is shown, but does nothing.
  bool Interactable = true;
};

}  // namespace game
