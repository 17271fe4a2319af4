#include "game/quests/objects/QuestInteractable.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/quests/QuestNote.h"

namespace game {

void QuestInteractable::Describe(engine::Description<QuestInteractable>& d) {
  d.Needed("questInProgress", &QuestInteractable::questInProgress)
      .Needed("questGoalName", &QuestInteractable::questGoalName);
}

void QuestInteractable::Start() {
  note = &QuestNote::Of(*Player::Current());
  UpdateInteractable();
  note->ChangedEvent.Add(this, &QuestInteractable::UpdateInteractable);
}

void QuestInteractable::UpdateInteractable() {
  if (!note->IsTaken(*questInProgress)) used = false;
  if (TryGetTargetGoalInProgress()) {
    ActivateInteractable();
  } else {
    DeactivateInteractable();
  }
}

Goal* QuestInteractable::TryGetTargetGoalInProgress() const {
  return note->FindGoalInProgress(*questInProgress, questGoalName);
}

void QuestInteractable::ActivateInteractable() {
  if (used) return;
  if (!interactable) {
    constexpr int order = 10;
    interactable = &Interactable::Create(
        Object(), InteractableColliderData(), [this](Player& player) { Interact(player); },
        [this] { return InteractableData(); }, order);
    interactable->SetAskedFor();
  }
  interactable->EnableInteraction();
  OnActivateInteractable();
}

void QuestInteractable::DeactivateInteractable() {
  if (used) return;
  if (interactable) interactable->DisableInteraction();
  OnDeactivateInteractable();
}

void QuestInteractable::Interact(Player& player) {
  if (used || !OnInteracted(player)) return;
  DeactivateInteractable();
  used = true;
}

}  // namespace game
