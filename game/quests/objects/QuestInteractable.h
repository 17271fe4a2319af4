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

// Something in the world that can be used while a certain goal of a quest is in progress, once a
// visit, and again when the quest was given up. Its kinds stand in QuestInteractables.cpp.
class QuestInteractable : public engine::Component {
 public:
  void UpdateInteractable();
  void Interact(Player& player);
  // Whether it waits for somebody to use it for this goal.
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
  // True when it is used up.
  virtual bool OnInteracted(Player& player) = 0;

  // Null when the player isn't at it just now.
  Goal* TryGetTargetGoalInProgress() const;
  // Whether this object has counted for its goal in an earlier visit. The quest log stores only the
  // number of used objects, so the leftmost objects of the place are taken for the used ones.
  bool WasUsedBefore() const;
  // Makes this object unusable for the rest of the visit.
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
