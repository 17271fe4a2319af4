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

// An NPC. The player can open its window while it has a visible InteractAction. Some actions are
// components of the NPC's object and its children. Others are added by AddAction while the game
// runs. Above its head the NPC shows the mark of the most important action. docs/people.md shows
// how to add an NPC.
class Npc : public engine::Component,
            public IInitializable<Location&>,
            public IChangeCallbackReceiver {
 public:
  void Initialize(Location& location) override;
  // Call this only after Initialize.
  void AddAction(InteractAction& action);

  // Returns the actions that the window shows. They are sorted by InteractAction::Order. Among
  // actions of the same order, new ones come first: the player may just have learned about them.
  std::vector<InteractAction*> GetVisibleActions() const;
  int GetAvailableActionsCount() const;
  // Null if no action is available.
  InteractAction* GetFirstAvailableAction() const;

  const NPCName& Name() const { return *npcName; }
  engine::Ref<engine::Sprite> Portrait() const { return portrait; }
  // The localization key of what the NPC says when its window opens. May be empty.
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
  // The text on the button that the player sees near the NPC. It opens the NPC's window.
  ActionName actionName = ActionName::Interact;
  engine::Ref<engine::Sprite> icon;
  engine::Ref<NpcMark> mark;
  engine::Ref<ActionMarkSprites> markSprites;
  // The area in which the player can interact with the NPC.
  engine::Ref<engine::BoxCollider> collider;

  engine::Ref<Interactable> interactable;
  std::vector<engine::Ref<InteractAction>> interactActions;
};

}  // namespace game
