// Old quests whose parts are components of scene objects. Replaced by the classes in Quest.h, which
// save the same data.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/core/LocalizationString.h"
#include "game/items/ItemAssetInfo.h"
#include "game/quests/Quest.h"
#include "game/quests/goals/GoalModule.h"

namespace game {

class LocationAsset;
class NPCName;
class Player;

namespace QuestsV3 {

class Quest;
class QuestStep;

// An action that runs when its goal or module calls it.
class IQuestAction : public engine::Component {
 public:
  // Returns false if the action failed.
  virtual bool Invoke(Player& player) = 0;

  static void Describe(engine::Description<IQuestAction>&) {}
};
using QuestActions = std::vector<engine::Ref<IQuestAction>>;

class Goal : public engine::Component {
 public:
  // Modules that count the goal's progress. The code that creates the quest adds them.
  std::vector<std::unique_ptr<GoalModule>> modules;
  bool Savable = true;

  const std::string& Name() const { return goalName; }
  int RequiredAmount() const { return requiredAmount; }
  int CurrentAmount() const { return currentAmount; }
  bool IsCompleted() const { return currentAmount >= requiredAmount; }
  const std::vector<engine::Ref<LocationAsset>>& LocationAssets() const { return locationAssets; }
  QuestStep& Step() const { return *step; }
  QuestsV3::Quest& Quest() const;
  // Always empty: the goals of these old quests have no texts.
  std::string ToString(bool /*inProgress*/) const { return ""; }

  void SetAmount(int amount);
  // Does nothing if the goal is complete.
  void AddAmount(int amount);
  bool CallActions(Player& player);

  GoalData GetGoalData() const { return {currentAmount}; }
  void SetGoalData(const GoalData& data) { SetAmount(data.CurrentAmount); }

  void Initialize(QuestStep& ownStep) { step = &ownStep; }
  void BeginTrack();
  void EndTrack();
  void OnQuestFinish();
  void Terminate();

  engine::Event<> ChangedEvent;
  engine::Event<> NeedToBeSaved;

  static void Describe(engine::Description<Goal>& d);

 private:
  std::string id;
  std::string goalName;
  int requiredAmount = 0;
  std::vector<engine::Ref<LocationAsset>> locationAssets;
  // The actions on this goal's object. Empty until CallActions is first called.
  QuestActions actions;
  int currentAmount = 0;
  engine::Ref<QuestStep> step;
};

class QuestStep : public engine::Component {
 public:
  const std::vector<engine::Ref<Goal>>& Goals() const { return goals; }
  QuestsV3::Quest& Quest() const { return *quest; }
  QuestStepState State() const { return state; }
  bool IsCompleted() const;
  // Returns the first goal of that name, or null if there is none.
  Goal* FindGoal(const std::string& name) const;
  std::string GetGoalsDescription(bool inProgress) const;
  std::string GetActiveGoalsDescription() const;

  void Initialize(QuestsV3::Quest& ownQuest);
  void BeginTrack();
  void EndTrack();
  void OnQuestFinish();
  void Terminate();
  void CallChanged() { ChangedEvent(); }
  void CallNeedToBeSaved() { NeedToBeSaved(); }

  engine::Event<> ChangedEvent;
  engine::Event<> NeedToBeSaved;

  static void Describe(engine::Description<QuestStep>& d);

 private:
  std::vector<engine::Ref<Goal>> goals;
  engine::Ref<QuestsV3::Quest> quest;
  QuestStepState state = QuestStepState::None;
};

// The start of a quest: the NPC, the location, and what the NPC says. EndQuestModule describes the
// end of a quest in the same way.
class StartQuestModule : public engine::Component {
 public:
  const game::NPCName& NpcName() const { return *npcName; }
  const game::LocationAsset& LocationAsset() const { return *locationAsset; }
  std::string LocalizedReplicaText() const { return replicaText.GetLocalizedValue(); }
  const QuestActions& Actions() const { return actions; }
  bool CallActions(Player& player) const;

  static void Describe(engine::Description<StartQuestModule>& d);

 private:
  engine::Ref<game::NPCName> npcName;
  engine::Ref<game::LocationAsset> locationAsset;
  LocalizationString replicaText;
  QuestActions actions;
};

class EndQuestModule : public StartQuestModule {
 public:
  std::string LocalizedGoalText() const { return goalText.GetLocalizedValue(); }

  static void Describe(engine::Description<EndQuestModule>& d);

 private:
  LocalizationString goalText;
};

class Quest : public engine::Component {
 public:
  const std::string& Id() const { return id; }
  const std::string& Name() const { return questName; }
  std::string GetLocalizedName() const;
  bool Finished() const { return finished; }
  const std::vector<engine::Ref<QuestStep>>& Steps() const { return steps; }
  const QuestsV3::EndQuestModule& EndModule() const { return *endModule; }
  Player& Owner() const { return *owner; }
  // Null before Initialize and after Terminate.
  QuestStep* CurrentStep() const { return currentStep.Get(); }
  const std::vector<engine::Ref<Goal>>& CurrentObjectives() const { return currentStep->Goals(); }
  bool CurrentStepIsLast() const { return currentStep == steps.back(); }
  bool IsCompleted() const { return currentStep->IsCompleted() && CurrentStepIsLast(); }
  std::vector<ItemAssetInfo> GetRewards(const Player& player) const;

  void Initialize(Player& newOwner);
  void SelectStep(QuestStep* step);
  void SelectNextStep();
  void Finish();
  void Terminate();

  // Both functions look for a goal of the current step, and return null if the step has no goal of
  // that name. FindGoalInProgress also returns null if the goal is complete.
  Goal* FindCurrentGoal(const std::string& name) const { return currentStep->FindGoal(name); }
  Goal* FindGoalInProgress(const std::string& name) const;
  bool HasCompletedGoal(const std::string& name) const;

  std::string GetCurrentObjectivesDescription() const;
  std::string GetObjectivesDescription(bool inProgress) const;
  std::string GetReportObjectiveDescription() const;

  // Selects the next step if the current one is complete, and then raises ChangedEvent.
  void CallChanged();
  void CallNeedToBeSaved() { NeedToBeSaved(); }
  QuestData GetQuestData() const;
  // Returns false if the number of goals in "data" differs from that of the quest.
  bool TrySetQuestData(const QuestData& data);

  engine::Event<> ChangedEvent;
  engine::Event<> NeedToBeSaved;

  static void Describe(engine::Description<Quest>& d);

 private:
  std::vector<Goal*> AllGoals() const;

  std::string id;
  std::string questName;
  engine::Ref<StartQuestModule> startModule;
  engine::Ref<EndQuestModule> endModule;
  std::vector<engine::Ref<QuestStep>> steps;
  std::vector<ItemAssetInfo> rewardAssetsInfo;
  bool finished = false;
  engine::Ref<Player> owner;
  engine::Ref<QuestStep> currentStep;
};

}  // namespace QuestsV3
}  // namespace game
