// How the player uses what it walks up to.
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

// Told when the player comes close, and when it leaves.
class ITouchable {
 public:
  virtual ~ITouchable() = default;
  virtual void Touch(Player& player) = 0;
  virtual void Untouch(Player& player) = 0;
};

// The keys of texts.
ENGINE_ENUM(ActionName, int, Interact, Inspect, Open, Destroy, BlowUp, Take, Talk, PersonalStorage,
            SharedStorage);

// Offers the player something to do: a button while it is within reach.
class IInteractable {
 public:
  // What the button shows.
  struct Data {
    std::string Name;
    engine::Color NameColor{0, 0, 0, 0};
    engine::Ref<engine::Sprite> Icon;
  };

  virtual ~IInteractable() = default;
  // The highest comes first.
  virtual int Order() const = 0;
  virtual Data InteractableData() const = 0;
  // Whether it does no more than give something: nobody minds that he has used it.
  virtual bool IsPickup() const { return false; }
  virtual void Interact(Player& player) = 0;
};

}  // namespace game
