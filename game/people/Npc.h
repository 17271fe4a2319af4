#pragma once

#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/IChangeCallbackReceiver.h"
#include "game/foundation/Interaction.h"

namespace engine {
class BoxCollider;
class Sprite;
}  // namespace engine

namespace game {

class ActionMarkSprites;
class InteractAction;
class Interactable;
class Location;
class NPCName;
class NpcMark;

// A person that the player can talk to while there is something to ask for: the InteractActions on
// its object and below, and those that are added later. Over the head it shows
// the mark of the most important one. docs/people.md adds one.
class Npc : public engine::Component,
            public IInitializable<Location&>,
            public IChangeCallbackReceiver {
 public:
  void Initialize(Location& location) override;
  // Once it is initialized.
  void AddAction(InteractAction& action);

  // In their order, without those that are hidden now. What is new comes before the rest of its
  // kind: one may have been promised it a moment ago.
  std::vector<InteractAction*> GetVisibleActions() const;
  int GetAvailableActionsCount() const;
  // Null when there is none.
  InteractAction* GetFirstAvailableAction() const;

  const NPCName& Name() const { return *npcName; }
  engine::Ref<engine::Sprite> Portrait() const { return portrait; }
  // The key of what the person says when somebody comes; may be empty.
  const std::string& Greeting() const { return greeting; }
  void SetGreeting(const std::string& key) { greeting = key; }

  static void Describe(engine::Description<Npc>& d);

 protected:
  void OnVisible() override;
  void OnInvisible() override;

 private:
  void Insert(InteractAction& action);
  void UpdateVisuals();

  engine::Ref<NPCName> npcName;
  engine::Ref<engine::Sprite> portrait;
  std::string greeting;
  // On the button that begins it.
  ActionName actionName = ActionName::Interact;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<NpcMark> mark;
  engine::Ref<ActionMarkSprites> markSprites;
  engine::Ref<engine::BoxCollider> collider;  // within reach where this is

  engine::Ref<Interactable> interactable;
  std::vector<engine::Ref<InteractAction>> interactActions;
};

}  // namespace game
