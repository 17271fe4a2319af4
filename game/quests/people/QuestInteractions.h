// The InteractActions for quests. Whenever the player enters a location, the QuestManager adds them
// to the NPCs that quests name.
#pragma once

#include <string>

#include "game/core/LocalizationString.h"
#include "game/people/InteractAction.h"

namespace game {

class Quest;
class QuestAsset;
class QuestNote;

// Base of the InteractActions for quests. Checks whether the action is available whenever the
// player's quest log or level changes. Raises ChangedEvent if the result has changed.
class QuestInteraction : public InteractAction {
 public:
  bool Available(const Player&) const override { return availabilityState; }

 protected:
  void Construct(const ActionMarkSprites& newSprites, const QuestAsset& asset);
  void OnInitialize() override;

  virtual bool IsAvailableNow() const = 0;
  void UpdateAvailabilityState();

  static QuestNote& Note();
  const QuestAsset& Quest() const { return *questAsset; }
  // Returns the blue mark for quests of the RepeatableRealtime type, and the yellow one for all
  // others.
  game::ActionMark Mark(game::ActionMark yellow, game::ActionMark blue) const;
  IInteractable::Data DataWith(game::ActionMark icon) const;

 private:
  engine::Ref<const ActionMarkSprites> sprites;
  engine::Ref<const QuestAsset> questAsset;
  bool availabilityState = false;
};

// Offers a quest. A repeatable quest stays visible during its cooldown, and shows the remaining
// time.
class QuestGiver : public QuestInteraction {
 public:
  using QuestInteraction::Construct;

  IInteractable::Data InteractableData() const override;
  game::ActionMark ActionMark() const override;
  int Order() const override { return 1; }
  // Quests that belong to a story come first, and then the others by their required level, the
  // highest first.
  int Urgency() const override;
  bool HideUnavailable() const override;
  std::string GetMessageUnavailable() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<QuestGiver>&) {}

 protected:
  bool IsAvailableNow() const override;
  void Update() override;

 private:
  // In seconds. The check must be repeated, because no event is raised when the cooldown of a quest
  // ends.
  static constexpr float updateEvery = 5;

  float updateTimer = 0;
};

// Adds progress to a goal that consists in talking to this NPC. The talk counts once. It can count
// again after the player has left the location, or has abandoned the quest and taken it again.
class QuestTalker : public QuestInteraction {
 public:
  void Construct(const ActionMarkSprites& newSprites, const QuestAsset& asset,
                 const std::string& goalName, const LocalizationString& whatIsSaid);

  IInteractable::Data InteractableData() const override;
  game::ActionMark ActionMark() const override;
  int Order() const override { return 2; }
  void Interact(Player& player) override;

  static void Describe(engine::Description<QuestTalker>&) {}

 protected:
  bool IsAvailableNow() const override;

 private:
  void OnRead();

  std::string questGoalName;
  LocalizationString replicaText;
  // The quest for which this talk has counted already.
  engine::Ref<game::Quest> talkedAbout;
};

// Lets the player hand in a quest when all its goals are complete.
class QuestFinisher : public QuestInteraction {
 public:
  using QuestInteraction::Construct;

  IInteractable::Data InteractableData() const override;
  game::ActionMark ActionMark() const override;
  int Order() const override { return 3; }
  void Interact(Player& player) override;

  static void Describe(engine::Description<QuestFinisher>&) {}

 protected:
  bool IsAvailableNow() const override;
};

}  // namespace game
