// A quest that the player has taken, with its steps and their goals. The steps come one after the
// other. The goals of one step can be reached in any order.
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

// The saved progress of a goal.
struct GoalData {
  int CurrentAmount = 0;
  static void Describe(engine::Description<GoalData>& d);
};
struct QuestData {
  std::string Id;
  std::vector<GoalData> GoalDatas;  // the goals of all steps in their order
  static void Describe(engine::Description<QuestData>& d);
};

// The player's progress towards one goal of a quest.
class Goal : public engine::Tracked {
 public:
  explicit Goal(const GoalAsset& definition);
  ~Goal();

  const GoalAsset& Asset() const { return asset; }
  const std::string& Name() const { return asset.Name(); }
  int RequiredAmount() const { return asset.RequiredAmount(); }
  // Always from 0 to RequiredAmount().
  int CurrentAmount() const { return currentAmount; }
  bool IsCompleted() const { return currentAmount >= RequiredAmount(); }
  QuestStep& Step() const { return *step; }
  game::Quest& Quest() const;
  std::string ToString(bool inProgress) const { return asset.ToString(inProgress, currentAmount); }

  void SetAmount(int amount);
  // Does nothing if the goal is complete.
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
  // Raised before ChangedEvent when the amount has changed. Never raised for goals that aren't
  // Savable: these are counted again when the game starts.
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
  // Whether this is the step on which the player is working now.
  bool IsCurrent() const;
  // Returns the first goal of that name, or null if there is none.
  Goal* FindGoal(const std::string& name);
  std::string GetGoalsDescription(bool inProgress) const;

  void Initialize(game::Quest& ownQuest);
  // Some goals, such as carrying an item, can be reached already when tracking begins. So this
  // step, and even later ones, may be complete when BeginTrack returns.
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

// A quest in the player's quest log. Tracks only the goals of its current step, and moves on to the
// next step when they are complete.
class Quest : public engine::Tracked {
 public:
  // Creates the quest without tracking its goals. The QuestNote calls Initialize for that.
  explicit Quest(const QuestAsset& definition);

  const QuestAsset& Asset() const { return asset; }
  const std::string& Id() const { return asset.Id(); }
  // The localization key of the quest's name.
  const std::string& Name() const { return asset.Name(); }
  std::string GetLocalizedName() const;
  const EndQuestModule& EndModule() const { return asset.EndModule(); }
  std::vector<ItemAssetInfo> GetRewards() const { return asset.GetRewards(*owner); }
  Player& Owner() const { return *owner; }

  // Null before Initialize and after Terminate.
  QuestStep* CurrentStep() const { return currentStep; }
  bool CurrentStepIsLast() const { return currentStep == &steps.back(); }
  const std::deque<Goal>& CurrentObjectives() const { return currentStep->Goals(); }
  // Whether the goals of all steps are complete, so that the player can hand the quest in.
  bool IsCompleted() const;

  // Both functions look for a goal of the current step, and return null if the step has no goal of
  // that name. FindGoalInProgress also returns null if the goal is complete.
  Goal* FindCurrentGoal(const std::string& name) const;
  Goal* FindGoalInProgress(const std::string& name) const;
  // Returns whether any step has a completed goal of that name.
  bool HasCompletedGoal(const std::string& name);

  // Returns a text that lists all goals, and then the NPC to whom the player must return. Goals of
  // later steps are dark grey.
  std::string GetObjectivesDescription(bool inProgress) const;
  std::string GetReportObjectiveDescription() const;

  QuestData GetQuestData() const;
  // Restores saved progress. Call this before Initialize. Returns false if the number of goals in
  // "data" differs from that of the quest.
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
