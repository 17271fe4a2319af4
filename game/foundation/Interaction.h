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

// What a button can offer. Each name is the localization key of the button's text.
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
  // When several objects are within reach, the button is for the one with the highest order.
  virtual int Order() const = 0;
  virtual Data InteractableData() const = 0;
  // Whether using the object only gives the hero something. Players take such things one after the
  // other in quick taps, so a tap counts even if the button has just changed to the next one.
  virtual bool IsPickup() const { return false; }
  virtual void Interact(Player& player) = 0;
};

}  // namespace game
