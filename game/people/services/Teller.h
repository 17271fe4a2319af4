#pragma once

#include <string>

#include "game/people/InteractAction.h"

namespace game {

namespace DialoguesV2 {
class DialogueAsset;
}

// Has something to tell.
class Teller : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<Teller>& d);

 private:
  std::string actionName = "Talk";  // the key of a text
  engine::Ref<engine::Sprite> actionIcon;
  engine::Ref<DialoguesV2::DialogueAsset> dialogueAsset;
};

}  // namespace game
