// What people do about quests. The QuestManager adds these to those that a quest names, each time a
// place is entered.
#pragma once

#include <string>

#include "game/core/LocalizationString.h"
#include "game/people/InteractAction.h"

namespace game {

class Quest;
class QuestAsset;
class QuestNote;

// Follows log and level of the present player, and tells when it can be used or not any more.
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
  // Blue for the tasks of the day.
  game::ActionMark Mark(game::ActionMark yellow, game::ActionMark blue) const;
  IInteractable::Data DataWith(game::ActionMark icon) const;

 private:
  engine::Ref<const ActionMarkSprites> sprites;
  engine::Ref<const QuestAsset> questAsset;
  bool availabilityState = false;
};

// Offers a quest. One that can be taken again stays in sight meanwhile, and says how long that
// takes.
class QuestGiver : public QuestInteraction {
 public:
  using QuestInteraction::Construct;

  IInteractable::Data InteractableData() const override;
  game::ActionMark ActionMark() const override;
  int Order() const override { return 1; }
  // People talk first of what the story wants, then of what asks most of a hero.
  int Urgency() const override;
  bool HideUnavailable() const override;
  std::string GetMessageUnavailable() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<QuestGiver>&) {}

 protected:
  bool IsAvailableNow() const override;
  void Update() override;

 private:
  static constexpr float updateEvery = 5;  // seconds, for those that come back by themselves

  float updateTimer = 0;
};

// Counts a goal for which one has to talk to somebody; once at each visit, as long as the quest
// isn't taken anew.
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
  engine::Ref<game::Quest> talkedAbout;
};

// Takes a completed quest back.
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
