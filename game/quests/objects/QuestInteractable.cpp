/*
 * Switches an object's interaction on and off as its goal starts and stops being in progress.
 * Start finds the current player's QuestNote, and its ChangedEvent then repeats
 * UpdateInteractable. The used flag blocks both switches, so UseUp must deactivate the object
 * before it sets the flag.
 */
#include "game/quests/objects/QuestInteractable.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/quests/QuestNote.h"
#include "game/world/locations/Location.h"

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
  // Created at the first activation, then only enabled and disabled.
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
  // If OnInteracted returns false, for example because the bag has no room, the object stays
  // usable.
  if (!used && OnInteracted(player)) UseUp();
}

void QuestInteractable::UseUp() {
  DeactivateInteractable();
  used = true;
}

bool QuestInteractable::WasUsedBefore() const {
  Quest* quest = note->FindQuest(*questInProgress);
  // Comes first because the estimate below needs a goal that is still in progress.
  if (quest && quest->HasCompletedGoal(questGoalName)) return true;
  const Goal* goal = TryGetTargetGoalInProgress();
  const auto* place = Object().GetInParents<Location>();
  if (!goal || !place) return false;
  const auto all = place->Object().GetAllInChildren<QuestInteractable>(true);
  // Counts the matching objects further left. With objects at x = 10, 20 and 30 and a progress of
  // 2, the counts are 0, 1 and 2, so the first two were used and the third wasn't.
  return std::ranges::count_if(all, [this](const QuestInteractable* each) {
           return each->questInProgress == questInProgress &&
                  each->questGoalName == questGoalName &&
                  each->Object().Position().x < Object().Position().x;
         }) < goal->CurrentAmount();
}

}  // namespace game
