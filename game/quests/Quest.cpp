/*
 * Tracks a player's progress through a quest. Calls go down from quest to steps, goals and
 * modules; changes come back up as events, from goal to step to quest, where OnStepChanged may
 * select the next step. Saved progress must be restored before Initialize, which sets the back
 * pointers, picks the starting step and begins tracking. Tracking can complete a step at once, so
 * the current step may change while an outer BeginTrack loop is still running.
 */
#include "game/quests/Quest.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/collections/Lists.h"
#include "game/quests/goals/GoalModule.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

void GoalData::Describe(engine::Description<GoalData>& d) {
  d.Field("CurrentAmount", &GoalData::CurrentAmount);
}

void QuestData::Describe(engine::Description<QuestData>& d) {
  d.Field("Id", &QuestData::Id).Field("GoalDatas", &QuestData::GoalDatas);
}

Goal::Goal(const GoalAsset& definition) : asset(definition), modules(asset.GetGoalModules()) {}
Goal::~Goal() = default;

game::Quest& Goal::Quest() const { return step->Quest(); }

void Goal::SetAmount(int amount) {
  // std::clamp requires that the upper bound isn't below the lower one, hence the inner max for a
  // negative required amount. With 5 required, 9 becomes 5 and -2 becomes 0.
  amount = std::clamp(amount, 0, std::max(RequiredAmount(), 0));
  if (amount == currentAmount) return;
  currentAmount = amount;
  // Raise this first: ChangedEvent can move the quest on, and then this step is no longer
  // connected to pass on the request.
  if (asset.Savable()) NeedToBeSaved();
  ChangedEvent();
}

// With 10 required and 7 reached, adding 5 exceeds the remaining 3 and gives 10, while adding 2
// gives 9.
void Goal::AddAmount(int amount) {
  if (IsCompleted()) return;
  // Compare before adding: the sum could exceed the range of int.
  SetAmount(amount > RequiredAmount() - currentAmount ? RequiredAmount() : currentAmount + amount);
}

void Goal::Initialize(QuestStep& ownStep) {
  step = &ownStep;
  for (const auto& module : modules) module->Initialize(*this);
}

void Goal::BeginTrack() {
  for (const auto& module : modules) {
    module->BeginTrack();
    // The module may have completed the step at once. The quest has then already ended tracking
    // here, so starting more modules would leave them running for a past step.
    if (!step->IsCurrent()) return;
  }
}

void Goal::EndTrack() {
  for (const auto& module : modules) module->EndTrack();
}

void Goal::OnQuestFinish() {
  for (const auto& module : modules) module->OnQuestFinish();
}

void Goal::Terminate() {
  for (const auto& module : modules) module->Terminate();
}

QuestStep::QuestStep(const QuestStepAsset& definition) {
  for (const auto& goal : definition.goalAssets) goals.emplace_back(*goal);
}

bool QuestStep::IsCompleted() const { return std::ranges::all_of(goals, &Goal::IsCompleted); }

bool QuestStep::IsCurrent() const { return quest->CurrentStep() == this; }

Goal* QuestStep::FindGoal(const std::string& name) {
  return TryFind(goals, [&name](const Goal& goal) { return goal.Name() == name; });
}

std::string QuestStep::GetGoalsDescription(bool inProgress) const {
  std::string lines;
  for (const Goal& goal : goals) lines += goal.ToString(inProgress) + "\n";
  return lines;
}

void QuestStep::Initialize(game::Quest& ownQuest) {
  quest = &ownQuest;
  state = QuestStepState::Initialized;
  for (Goal& goal : goals) goal.Initialize(*this);
}

void QuestStep::BeginTrack() {
  for (Goal& goal : goals) {
    // Connect before tracking begins, or an amount that changes during BeginTrack wouldn't reach
    // the quest.
    goal.ChangedEvent.Add(this, &QuestStep::PassOnChange);
    goal.NeedToBeSaved.Add(this, &QuestStep::PassOnSave);
    goal.BeginTrack();
    // If the step is over, EndTrack has already disconnected its goals, and going on would connect
    // the next one again.
    if (!IsCurrent()) return;
  }
}

void QuestStep::EndTrack() {
  for (Goal& goal : goals) {
    goal.ChangedEvent.Remove(this, &QuestStep::PassOnChange);
    goal.NeedToBeSaved.Remove(this, &QuestStep::PassOnSave);
    goal.EndTrack();
  }
}

void QuestStep::OnQuestFinish() {
  for (Goal& goal : goals) goal.OnQuestFinish();
}

void QuestStep::Terminate() {
  for (Goal& goal : goals) goal.Terminate();
  state = QuestStepState::Terminated;
}

// Goals point to their step and steps to their quest, so none may move. A deque leaves its
// elements in place when it grows at the end.
Quest::Quest(const QuestAsset& definition) : asset(definition) {
  for (const QuestStepAsset& step : asset.StepAssets()) steps.emplace_back(step);
}

std::string Quest::GetLocalizedName() const { return Localize(Name()); }

bool Quest::IsCompleted() const {
  return currentStep && CurrentStepIsLast() && currentStep->IsCompleted();
}

Goal* Quest::FindCurrentGoal(const std::string& name) const {
  return currentStep ? currentStep->FindGoal(name) : nullptr;
}

Goal* Quest::FindGoalInProgress(const std::string& name) const {
  Goal* goal = FindCurrentGoal(name);
  return goal && !goal->IsCompleted() ? goal : nullptr;
}

bool Quest::HasCompletedGoal(const std::string& name) {
  return std::ranges::any_of(steps, [&name](QuestStep& step) {
    const Goal* goal = step.FindGoal(name);
    return goal && goal->IsCompleted();
  });
}

namespace {

std::string InDarkGrey(const std::string& text) { return "<color=#404040>" + text + "</color>"; }

}  // namespace

std::string Quest::GetObjectivesDescription(bool inProgress) const {
  std::string lines;
  bool isLater = false;
  for (const QuestStep& step : steps) {
    std::string goals = step.GetGoalsDescription(inProgress);
    lines += isLater ? InDarkGrey(goals) : goals;
    // Set after the lines are added, so the current step keeps its color: with step 2 of 3
    // current, only step 3 is grey.
    isLater |= &step == currentStep;
  }
  return lines + GetReportObjectiveDescription();
}

std::string Quest::GetReportObjectiveDescription() const {
  std::string goal = EndModule().LocalizedGoalText();
  if (!goal.empty()) return (IsCompleted() ? goal : InDarkGrey(goal)) + "\n";
  return "<color=#b9c5e4>" + Localize("ReportTo") + ":</color>\n" +
         Localize(EndModule().NpcName()->Name()) + " - NPC " +
         Localize("AtLocation", LetterCase::Lower) + " " +
         Localize(EndModule().LocationAsset()->Name());
}

QuestData Quest::GetQuestData() const {
  QuestData data{Id(), {}};
  for (const QuestStep& step : steps) {
    for (const Goal& goal : step.Goals()) data.GoalDatas.push_back(goal.GetGoalData());
  }
  return data;
}

bool Quest::TrySetQuestData(const QuestData& data) {
  std::vector<Goal*> goals;
  for (QuestStep& step : steps) {
    for (Goal& goal : step.Goals()) goals.push_back(&goal);
  }
  // Check before writing, so that a mismatch changes no goal. Amounts are matched by position
  // alone, so reordering the goals of a quest would give saved amounts to other goals.
  if (data.GoalDatas.empty() || data.GoalDatas.size() != goals.size()) return false;
  for (std::size_t i = 0; i < goals.size(); ++i) goals[i]->SetGoalData(data.GoalDatas[i]);
  return true;
}

void Quest::Initialize(Player& newOwner) {
  owner = &newOwner;
  for (auto step = steps.rbegin(); step != steps.rend(); ++step) step->Initialize(*this);
  SelectStep(&GetStartingStep());
  // Raises ChangedEvent even if no amount changed when tracking began.
  OnStepChanged();
}

// Returns the step after the last completed one, or the last step if all are completed.
QuestStep& Quest::GetStartingStep() {
  // Search from the end, so that a completed later step counts even if an earlier one is
  // incomplete again. With only the first of three steps completed, i reaches 1 and the result is
  // steps[1]. Needs at least one step.
  for (std::size_t i = steps.size(); i > 0; --i) {
    if (steps[i - 1].IsCompleted()) return i < steps.size() ? steps[i] : steps[i - 1];
  }
  return steps.front();
}

void Quest::SelectStep(QuestStep* step) {
  if (currentStep) {
    currentStep->ChangedEvent.Remove(this, &Quest::OnStepChanged);
    currentStep->NeedToBeSaved.Remove(this, &Quest::PassOnSave);
    currentStep->EndTrack();
  }
  // Set this before BeginTrack, whose loops stop unless their step is current. BeginTrack may
  // itself cause a later step to be selected, so currentStep can differ from step afterwards.
  currentStep = step;
  if (!step) return;
  step->ChangedEvent.Add(this, &Quest::OnStepChanged);
  step->NeedToBeSaved.Add(this, &Quest::PassOnSave);
  step->BeginTrack();
}

void Quest::OnStepChanged() {
  if (currentStep->IsCompleted() && !CurrentStepIsLast()) {
    auto next = std::ranges::find(steps, currentStep, [](const QuestStep& each) { return &each; });
    SelectStep(&*++next);
    // Save the new step now. The completed goal may count items in the bag, and such goals never
    // raise NeedToBeSaved. If the player lost such an item and restarted the game, the quest would
    // be back at the previous step.
    NeedToBeSaved();
  }
  ChangedEvent();
}

void Quest::Finish() {
  for (QuestStep& step : steps) step.OnQuestFinish();
}

void Quest::Terminate() {
  // Stop tracking first, so that an amount that changes while the modules terminate can't select
  // another step.
  SelectStep(nullptr);
  for (QuestStep& step : steps) step.Terminate();
}

}  // namespace game
