// A quest that a player has taken: its steps, one after the other, and the goals of each.
#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/quests/QuestAsset.h"

namespace game {

class GoalModule;
class Quest;
class QuestStep;

// As they are saved.
struct GoalData {
  int CurrentAmount = 0;
  static void Describe(engine::Description<GoalData>& d);
};
struct QuestData {
  std::string Id;
  std::vector<GoalData> GoalDatas;  // of all steps
  static void Describe(engine::Description<QuestData>& d);
};

// How far the player is with one thing that the quest wants.
class Goal : public engine::Tracked {
 public:
  explicit Goal(const GoalAsset& definition);
  ~Goal();

  const GoalAsset& Asset() const { return asset; }
  const std::string& Name() const { return asset.Name(); }
  int RequiredAmount() const { return asset.RequiredAmount(); }
  // From 0 to what is required.
  int CurrentAmount() const { return currentAmount; }
  bool IsCompleted() const { return currentAmount >= RequiredAmount(); }
  QuestStep& Step() const { return *step; }
  game::Quest& Quest() const;
  std::string ToString(bool inProgress) const { return asset.ToString(inProgress, currentAmount); }

  void SetAmount(int amount);
  // Nothing when it is complete.
  void AddAmount(int amount);
  bool CallActions(Player& player) const { return asset.CallActions(player); }

  GoalData GetGoalData() const { return {currentAmount}; }
  void SetGoalData(const GoalData& data) { SetAmount(data.CurrentAmount); }

  void Initialize(QuestStep& ownStep);
  void BeginTrack();
  void EndTrack();
  void OnQuestFinish();
  void Terminate();

  engine::Event<> ChangedEvent;
  // Before ChangedEvent, and not for goals that are counted anew when the game starts.
  engine::Event<> NeedToBeSaved;

 private:
  const GoalAsset& asset;
  int currentAmount = 0;
  QuestStep* step = nullptr;
  std::vector<std::unique_ptr<GoalModule>> modules;
};

ENGINE_ENUM(QuestStepState, int, None, Initialized, Terminated);

class QuestStep : public engine::Tracked {
 public:
  explicit QuestStep(const QuestStepAsset& definition);

  game::Quest& Quest() const { return *quest; }
  QuestStepState State() const { return state; }
  const std::deque<Goal>& Goals() const { return goals; }
  std::deque<Goal>& Goals() { return goals; }
  bool IsCompleted() const;
  // Whether the player works on it just now.
  bool IsCurrent() const;
  // The first of that name; null when there is none.
  Goal* FindGoal(const std::string& name);
  std::string GetGoalsDescription(bool inProgress) const;

  void Initialize(game::Quest& ownQuest);
  // May complete the step, and more after it, before it returns.
  void BeginTrack();
  void EndTrack();
  void OnQuestFinish();
  void Terminate();

  engine::Event<> ChangedEvent;
  engine::Event<> NeedToBeSaved;

 private:
  void PassOnChange() { ChangedEvent(); }
  void PassOnSave() { NeedToBeSaved(); }

  game::Quest* quest = nullptr;
  QuestStepState state = QuestStepState::None;
  std::deque<Goal> goals;
};

// Follows the goals of its current step only, and goes on to the next when they are done.
class Quest : public engine::Tracked {
 public:
  // Not tracked yet. The log does that.
  explicit Quest(const QuestAsset& definition);

  const QuestAsset& Asset() const { return asset; }
  const std::string& Id() const { return asset.Id(); }
  // The key of a text.
  const std::string& Name() const { return asset.Name(); }
  std::string GetLocalizedName() const;
  const EndQuestModule& EndModule() const { return asset.EndModule(); }
  std::vector<ItemAssetInfo> GetRewards() const { return asset.GetRewards(*owner); }
  Player& Owner() const { return *owner; }

  // Null while it isn't tracked.
  QuestStep* CurrentStep() const { return currentStep; }
  bool CurrentStepIsLast() const { return currentStep == &steps.back(); }
  const std::deque<Goal>& CurrentObjectives() const { return currentStep->Goals(); }
  // Everything is done but to hand it in.
  bool IsCompleted() const;

  // Those of the current step; null when it has no such goal, or when that is complete.
  Goal* FindCurrentGoal(const std::string& name) const;
  Goal* FindGoalInProgress(const std::string& name) const;
  // In any step.
  bool HasCompletedGoal(const std::string& name);

  // All goals, those of later steps in grey, and whom to report to.
  std::string GetObjectivesDescription(bool inProgress) const;
  std::string GetReportObjectiveDescription() const;

  QuestData GetQuestData() const;
  // Before it is tracked. False when the record is that of other goals.
  bool TrySetQuestData(const QuestData& data);

  void Initialize(Player& newOwner);
  void Finish();
  void Terminate();

  engine::Event<> ChangedEvent;
  engine::Event<> NeedToBeSaved;

 private:
  QuestStep& GetStartingStep();
  void SelectStep(QuestStep* step);
  void OnStepChanged();
  void PassOnSave() { NeedToBeSaved(); }

  const QuestAsset& asset;
  engine::Ref<Player> owner;
  QuestStep* currentStep = nullptr;
  std::deque<QuestStep> steps;
};

}  // namespace game
