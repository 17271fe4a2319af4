#pragma once

#include <string>

#include "engine/object/Event.h"

namespace game {

// Something that can be done with an item. The item's window shows a button for each action, such
// as "Consume".
template <class Actor>
struct ActionData {
  std::string Name;
  engine::Delegate<Actor&> Action;
  // True when Name is the text that the player reads; false when it is a localization key.
  bool Localized = false;
  // When false, the button is shown but can't be pressed.
  bool Interactable = true;
};

}  // namespace game
