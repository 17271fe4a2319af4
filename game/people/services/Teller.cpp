/*
 * Opens the dialogue window with a dialogue and the name of the NPC. Begin is called anew on each
 * interaction, and a derived class can override it to start a different dialogue, while the button
 * and the window stay the same.
 */
#include "game/people/services/Teller.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/people/NPCName.h"
#include "game/people/dialogues/DialoguePanel.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(Teller);

void Teller::Describe(engine::Description<Teller>& d) {
  d.Field("actionName", &Teller::actionName)
      .NamesText()
      .Field("actionIcon", &Teller::actionIcon)
      .Needed("dialogueAsset", &Teller::dialogueAsset);
}

IInteractable::Data Teller::InteractableData() const {
  return {Localize(actionName), {1, 1, 1}, actionIcon};
}

void Teller::Interact(Player&) {
  if (auto* window = UserInterface::GetWindow<DialoguesV2::DialoguePanel>()) {
    window->Open(Begin(), NpcName().ToString());
  }
}

}  // namespace game
