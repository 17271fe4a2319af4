#pragma once

#include <string>

#include "game/people/InteractAction.h"
#include "game/people/dialogues/Dialogue.h"

namespace game {

// Starts a dialogue with the player.
class Teller : public InteractAction {
 public:
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<Teller>& d);

 protected:
  virtual DialoguesV2::Dialogue Begin() const { return DialoguesV2::Dialogue(*dialogueAsset); }
  const DialoguesV2::DialogueAsset& DialogueAsset() const { return *dialogueAsset; }

 private:
  std::string actionName = "Talk";  // localization key of the button in the NPC's window
  engine::Ref<engine::Sprite> actionIcon;
  engine::Ref<DialoguesV2::DialogueAsset> dialogueAsset;
};

}  // namespace game
