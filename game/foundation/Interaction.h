// Interfaces of objects that the hero can touch and use.
#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"
#include "engine/object/Ref.h"

namespace engine {
class Sprite;
}

namespace game {

class Player;

// Notified when the hero comes close, and when the hero leaves.
class ITouchable {
 public:
  virtual ~ITouchable() = default;
  virtual void Touch(Player& player) = 0;
  virtual void Untouch(Player& player) = 0;
};

// The actions that the hero can do with an object. The button for the object shows the translated
// name of the action.
ENGINE_ENUM(ActionName, int, Interact, Inspect, Open, Destroy, BlowUp, Take, Talk, PersonalStorage,
            SharedStorage);

// An object that the hero can use. While it is within reach, the player sees a button for it.
class IInteractable {
 public:
  // The text and icon of the button.
  struct Data {
    std::string Name;
    engine::Color NameColor{0, 0, 0, 0};
    engine::Ref<engine::Sprite> Icon;
  };

  virtual ~IInteractable() = default;
  // Objects with a higher order get a button first if more objects are within reach than there are
  // buttons.
  virtual int Order() const = 0;
  virtual Data InteractableData() const = 0;
  // Whether the hero picks something up by using the object. This matters for quick taps: the
  // button ignores a tap right after it has changed to another object, except from one pickup to
  // the next. So players can pick up several things quickly.
  virtual bool IsPickup() const { return false; }
  virtual void Interact(Player& player) = 0;
};

}  // namespace game
