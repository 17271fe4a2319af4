// Old components that give an NPC its quests. They are added while the game runs, and each has a
// touch area of its own. Replaced by the classes in QuestInteractions.h.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"
#include "game/people/dialogues/DialogueAsset.h"

namespace engine {
class BoxCollider;
class WorldText;
}  // namespace engine

namespace game {

class Goal;
class Interactable;
class NPCName;
class QuestAsset;

namespace DialoguesV2 {

// The mark above an NPC's head. If the NPC's responsibilities ask for different marks, the NPC
// shows the one that comes last in this list.
ENGINE_ENUM(InterlocutorStatus, int, None, YellowExclamationMark, YellowQuestionMark,
            OrangeQuestionMark);

class Interlocutor;

// One thing that the player can do at an NPC. It has a touch area of its own, which is active only
// while there is something to do.
class IInterlocutorResponsibility : public engine::Component {
 public:
  InterlocutorStatus Status() const;

  engine::Event<> ChangedEvent;
  engine::Event<Player&> InteractedEvent;
  engine::Event<IInterlocutorResponsibility&> DestroyedEvent;

 protected:
  // The text on the player's button for the touch area and its color, and the mark that the NPC
  // shows while the area is active.
  struct Look {
    const char* name;
    engine::Color color;
    InterlocutorStatus status;
  };

  void Construct(Interlocutor& owner, const engine::BoxCollider& box);
  void OnChanged();
  void OnDestroy() override { DestroyedEvent(*this); }

  virtual Look GetLook() const = 0;
  virtual bool HasSomethingToDo() const = 0;
  virtual void OnIteract(Player& toucher) { InteractedEvent(toucher); }

  Interlocutor& Owner() const { return *interlocutor; }
  void RemoveTarget();

 private:
  IInteractable::Data GetInteractableData() const;

  engine::Ref<Interlocutor> interlocutor;
  engine::Ref<Interactable> interactable;
};

// Base class of QuestGiver and QuestFinisher. Belongs to one player: the one who is in the game
// when the component is added.
class QuestResponsibility : public IInterlocutorResponsibility {
 public:
  void Initialize(Interlocutor& owner, const game::QuestAsset& asset,
                  const engine::BoxCollider& box);

 protected:
  const game::QuestAsset& Quest() const { return *questAsset; }
  Player& Owner() const { return *player; }

 private:
  engine::Ref<const game::QuestAsset> questAsset;
  engine::Ref<Player> player;
};

class QuestGiver : public QuestResponsibility {
 public:
  // Call this when a dialogue about the quest has ended. If the dialogue was successful, offers the
  // quest.
  void OnDialogueEnd(EndResult result);

 protected:
  Look GetLook() const override;
  bool HasSomethingToDo() const override;
};

class QuestFinisher : public QuestResponsibility {
 public:
  void OnDialogueEnd(EndResult result);

 protected:
  Look GetLook() const override;
  bool HasSomethingToDo() const override;
};

// Starts a dialogue that adds progress to a goal.
class Talker : public IInterlocutorResponsibility {
 public:
  void Initialize(Interlocutor& owner, const DialogueAsset& dialogue, game::Goal& goal,
                  const engine::BoxCollider& box);
  void OnDialogueEnd(EndResult result);
  void OnTerminated();

 protected:
  Look GetLook() const override;
  bool HasSomethingToDo() const override;
  void OnIteract(Player& toucher) override;

 private:
  engine::Ref<const DialogueAsset> dialogueAsset;
  engine::Ref<game::Goal> talkGoal;
};

// An NPC with IInterlocutorResponsibility components. When the player uses one of them, the NPC
// turns to the player.
class Interlocutor : public engine::Component {
 public:
  const game::NPCName& NpcName() const { return *npcName; }
  const engine::Ref<engine::Sprite>& Icon() const { return icon; }

  void AddQuestGiver(const game::QuestAsset& quest);
  void AddQuestFinisher(const game::QuestAsset& quest);
  void AddTalker(const DialogueAsset& dialogue, game::Goal& goal);
  void AddResponsibility(IInterlocutorResponsibility& responsibility);
  void RemoveResponsibility(IInterlocutorResponsibility& responsibility);

  void OnInteract(Player& player);
  void LookAt(const engine::SceneObject& target);

  static void Describe(engine::Description<Interlocutor>& d);

 protected:
  void Awake() override;

 private:
  void UpdateTextScale();
  void UpdateStatus();

  engine::Ref<engine::Sprite> icon;
  engine::Ref<game::NPCName> npcName;
  engine::Ref<engine::BoxCollider> collider;
  engine::Ref<engine::WorldText> questStatusText;
  std::vector<IInterlocutorResponsibility*> responsibilities;
};

}  // namespace DialoguesV2
}  // namespace game
