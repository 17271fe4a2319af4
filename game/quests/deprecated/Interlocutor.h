// An earlier way to give people their duties: components that are added while the game runs, each
// with a place to touch of its own. Nobody adds any; QuestInteractions.h has what the game uses.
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

// The strongest of a person's is shown.
ENGINE_ENUM(InterlocutorStatus, int, None, YellowExclamationMark, YellowQuestionMark,
            OrangeQuestionMark);

class Interlocutor;

// One duty. It can be touched while there is something to do.
class IInterlocutorResponsibility : public engine::Component {
 public:
  InterlocutorStatus Status() const;

  engine::Event<> ChangedEvent;
  engine::Event<Player&> InteractedEvent;
  engine::Event<IInterlocutorResponsibility&> DestroyedEvent;

 protected:
  // What the place to touch shows, and the status while it is shown.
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

// Follows the log of the player who was there when it was made.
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
  // For a talk that leads to the quest.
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

// Talks, and counts that for a goal.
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

// Somebody with duties. Turns to whoever touches one of them.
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
