#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"
#include "game/world/interaction/Interactables.h"

namespace game {

class Goal;
class QuestAsset;
class QuestNote;

// An object in a location that the player can use while a certain goal is in progress. After one
// use, the object is unusable until the player enters the location again, or abandons the quest and
// takes it again. The subclasses are in QuestInteractables.cpp.
class QuestInteractable : public engine::Component {
 public:
  void UpdateInteractable();
  void Interact(Player& player);
  // Whether the player can still use this object for this goal.
  bool IsWantedFor(const QuestAsset& quest, const std::string& goal) const {
    return !used && questInProgress == &quest && questGoalName == goal;
  }

  static void Describe(engine::Description<QuestInteractable>& d);

 protected:
  void Start() override;

  virtual IInteractable::Data InteractableData() const = 0;
  virtual BoxColliderData InteractableColliderData() const = 0;
  virtual void OnActivateInteractable() {}
  virtual void OnDeactivateInteractable() {}
  // Returns true if the object is used up now.
  virtual bool OnInteracted(Player& player) = 0;

  // Null if the goal isn't in progress.
  Goal* TryGetTargetGoalInProgress() const;
  // Whether the player used this object earlier, before leaving the location or dying. The quest
  // log saves only how many objects were used, not which ones. So this function assumes that the
  // player used the leftmost ones in the location, or all of them if the goal is complete.
  bool WasUsedBefore() const;
  // Makes the object unusable until the player enters the location again.
  void UseUp();

 private:
  void ActivateInteractable();
  void DeactivateInteractable();

  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
  bool used = false;
  engine::Ref<Interactable> interactable;
  engine::Ref<QuestNote> note;
};

}  // namespace game
