/*
 * Implements quests that consist of steps, which hold goals, which hold modules. Tracking and
 * finishing go down this chain, while changes and save requests come up through events from the
 * goal to its step and from there to the quest. The quest tracks one step at a time and moves on
 * once that step is complete. Call Initialize before using the current step, and Terminate at the
 * end. The last part defines actions that a start module, an end module or a goal can run, and
 * registers the classes under the names for content files.
 */
#include "game/quests/deprecated/ComponentQuest.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/ClassMethods.h"
#include "game/items/containers/PlayerItems.h"
#include "game/people/NPCName.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationManager.h"

namespace game::QuestsV3 {
namespace {

// Runs the actions until one fails. Returns false in that case.
bool InvokeAll(const QuestActions& actions, Player& player) {
  // all_of stops at the first action that returns false; the effects of the earlier ones remain.
  // An empty list counts as success.
  return std::ranges::all_of(actions,
                             [&player](const auto& action) { return action->Invoke(player); });
}

std::string Grey(const std::string& text) { return "<color=#404040>" + text + "</color>"; }

}  // namespace

void Goal::Describe(engine::Description<Goal>& d) {
  d.Field("id", &Goal::id)
      .Field("name", &Goal::goalName)
      .Field("requiredAmount", &Goal::requiredAmount)
      .Field("locationAssets", &Goal::locationAssets);
}

QuestsV3::Quest& Goal::Quest() const { return step->Quest(); }

void Goal::SetAmount(int amount) {
  // max keeps the upper bound at 0 or more, because std::clamp needs its bounds in ascending
  // order.
  amount = std::clamp(amount, 0, std::max(requiredAmount, 0));
  if (amount == currentAmount) return;
  currentAmount = amount;
  // Ask for the save first: ChangedEvent may make the quest select its next step, which ends the
  // subscriptions to this goal.
  if (Savable) NeedToBeSaved();
  ChangedEvent();
}

void Goal::AddAmount(int amount) {
  // A complete goal ignores further amounts, including negative ones. At 7 of 10, adding 5 gives
  // 10, because 5 exceeds the missing 3; adding 2 gives 9.
  if (IsCompleted()) return;
  // Compare before adding: the sum could exceed the range of int.
  SetAmount(amount > requiredAmount - currentAmount ? requiredAmount : currentAmount + amount);
}

bool Goal::CallActions(Player& player) {
  // The actions are collected on the first call and kept for later calls.
  if (actions.empty()) {
    for (auto* each : Object().GetAll<IQuestAction>()) actions.push_back(each);
  }
  return InvokeAll(actions, player);
}

void Goal::BeginTrack() {
  for (const auto& module : modules) module->BeginTrack();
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

void QuestStep::Describe(engine::Description<QuestStep>& d) { d.Field("goals", &QuestStep::goals); }

bool QuestStep::IsCompleted() const {
  // A step without goals counts as complete, because all_of is true for an empty range.
  return std::ranges::all_of(goals, [](const auto& goal) { return goal->IsCompleted(); });
}

Goal* QuestStep::FindGoal(const std::string& name) const {
  auto found =
      std::ranges::find_if(goals, [&name](const auto& goal) { return goal->Name() == name; });
  return found == goals.end() ? nullptr : found->Get();
}

std::string QuestStep::GetGoalsDescription(bool inProgress) const {
  std::string lines;
  for (const auto& goal : goals) lines += goal->ToString(inProgress) + "\n";
  return lines;
}

std::string QuestStep::GetActiveGoalsDescription() const {
  std::string lines;
  for (const auto& goal : goals) {
    if (!goal->IsCompleted()) lines += goal->ToString(true) + "\n";
  }
  return lines;
}

void QuestStep::Initialize(QuestsV3::Quest& ownQuest) {
  // Set before the goals are initialized, because Goal::Quest reaches the quest through the step.
  quest = &ownQuest;
  state = QuestStepState::Initialized;
  for (const auto& goal : goals) goal->Initialize(*this);
}

void QuestStep::BeginTrack() {
  // Connect each goal's events before its tracking starts, so that progress made at that moment is
  // reported.
  for (const auto& goal : goals) {
    goal->ChangedEvent.Add(this, &QuestStep::CallChanged);
    goal->NeedToBeSaved.Add(this, &QuestStep::CallNeedToBeSaved);
    goal->BeginTrack();
  }
}

void QuestStep::EndTrack() {
  for (const auto& goal : goals) {
    goal->ChangedEvent.Remove(this, &QuestStep::CallChanged);
    goal->NeedToBeSaved.Remove(this, &QuestStep::CallNeedToBeSaved);
    goal->EndTrack();
  }
}

void QuestStep::OnQuestFinish() {
  for (const auto& goal : goals) goal->OnQuestFinish();
}

void QuestStep::Terminate() {
  state = QuestStepState::Terminated;
  for (const auto& goal : goals) goal->Terminate();
}

void StartQuestModule::Describe(engine::Description<StartQuestModule>& d) {
  d.Needed("npcName", &StartQuestModule::npcName)
      .Needed("locationAsset", &StartQuestModule::locationAsset)
      .Field("replicaText", &StartQuestModule::replicaText)
      .Field("actions", &StartQuestModule::actions);
}

bool StartQuestModule::CallActions(Player& player) const { return InvokeAll(actions, player); }

void EndQuestModule::Describe(engine::Description<EndQuestModule>& d) {
  d.Base<StartQuestModule>().Field("goalText", &EndQuestModule::goalText);
}

void Quest::Describe(engine::Description<Quest>& d) {
  d.Needed("id", &Quest::id)
      .Needed("name", &Quest::questName)
      .Field("startModule", &Quest::startModule)
      .Needed("endModule", &Quest::endModule)
      .Needed("steps", &Quest::steps)
      .Field("rewardAssetsInfo", &Quest::rewardAssetsInfo);
}

std::string Quest::GetLocalizedName() const { return Localize(questName); }

std::vector<ItemAssetInfo> Quest::GetRewards(const Player& player) const {
  return ClassMethods::Filter(player.Class(), rewardAssetsInfo);
}

// Begins with the step after the last completed one.
void Quest::Initialize(Player& newOwner) {
  owner = &newOwner;
  for (const auto& step : steps) step->Initialize(*this);
  // Searches from the end. With three steps of which only the first is complete, first goes from 3
  // to 1, and the second step is selected. If the last step is complete, first stays 3, and min
  // gives index 2, the last step. There must be at least one step, because size() - 1 wraps around
  // for an empty list.
  std::size_t first = steps.size();
  while (first > 0 && !steps[first - 1]->IsCompleted()) --first;
  SelectStep(steps[std::min(first, steps.size() - 1)].Get());
  CallChanged();
}

void Quest::SelectStep(QuestStep* step) {
  if (currentStep) {
    currentStep->ChangedEvent.Remove(this, &Quest::CallChanged);
    currentStep->NeedToBeSaved.Remove(this, &Quest::CallNeedToBeSaved);
    currentStep->EndTrack();
  }
  // Set before BeginTrack, so that a change reported during it is judged by the new step. Null
  // leaves the quest without a current step, as Terminate needs.
  currentStep = step;
  if (!currentStep) return;
  currentStep->ChangedEvent.Add(this, &Quest::CallChanged);
  currentStep->NeedToBeSaved.Add(this, &Quest::CallNeedToBeSaved);
  currentStep->BeginTrack();
}

// Needs a current step that isn't the last one; CallChanged checks both.
void Quest::SelectNextStep() { SelectStep((std::ranges::find(steps, currentStep) + 1)->Get()); }

void Quest::CallChanged() {
  // The last step stays current when it is complete, so that GetCurrentObjectivesDescription can
  // still read it and show where to report.
  if (currentStep && currentStep->IsCompleted() && !CurrentStepIsLast()) SelectNextStep();
  ChangedEvent();
}

void Quest::Finish() {
  for (const auto& step : steps) step->OnQuestFinish();
  finished = true;
}

void Quest::Terminate() {
  // Unsubscribes from the current step first, so that changes during termination don't reach the
  // quest. Afterwards there is no current step, so GetCurrentObjectivesDescription must not be
  // called.
  SelectStep(nullptr);
  for (const auto& step : steps) step->Terminate();
}

Goal* Quest::FindGoalInProgress(const std::string& name) const {
  Goal* goal = FindCurrentGoal(name);
  return goal && !goal->IsCompleted() ? goal : nullptr;
}

bool Quest::HasCompletedGoal(const std::string& name) const {
  return std::ranges::any_of(steps, [&name](const auto& step) {
    const Goal* goal = step->FindGoal(name);
    return goal && goal->IsCompleted();
  });
}

std::string Quest::GetCurrentObjectivesDescription() const {
  return currentStep->IsCompleted() ? GetReportObjectiveDescription()
                                    : currentStep->GetActiveGoalsDescription();
}

std::string Quest::GetObjectivesDescription(bool inProgress) const {
  std::string text;
  bool isLater = false;
  for (const auto& step : steps) {
    const std::string goals = step->GetGoalsDescription(inProgress);
    text += isLater ? Grey(goals) : goals;
    // Updated after the text is added, so the current step keeps its normal colour and the steps
    // after it are grey.
    isLater = isLater || step == currentStep;
  }
  return text + GetReportObjectiveDescription();
}

std::string Quest::GetReportObjectiveDescription() const {
  const std::string own = endModule->LocalizedGoalText();
  // The quest's own text is grey until the quest is complete. Without such a text, a line with the
  // NPC and the location is put together instead.
  if (!own.empty()) return (IsCompleted() ? own : Grey(own)) + "\n";
  return "<color=#b9c5e4>" + Localize("ReportTo") + ":</color>\n" +
         endModule->NpcName().Localize() + " - NPC " + Localize("AtLocation", LetterCase::Lower) +
         " " + Localize(endModule->LocationAsset().Name());
}

std::vector<Goal*> Quest::AllGoals() const {
  std::vector<Goal*> all;
  // GetQuestData and TrySetQuestData both rely on this order: by step, and within a step by goal.
  for (const auto& step : steps) {
    for (const auto& goal : step->Goals()) all.push_back(goal.Get());
  }
  return all;
}

QuestData Quest::GetQuestData() const {
  QuestData data{id, {}};
  for (const Goal* goal : AllGoals()) data.GoalDatas.push_back(goal->GetGoalData());
  return data;
}

bool Quest::TrySetQuestData(const QuestData& data) {
  const std::vector<Goal*> goals = AllGoals();
  // Goals are matched by position, and only their count is compared. A quest with 5 goals refuses
  // data for 4 before any goal changes. Reordering the goals of a quest would give saved progress
  // to the wrong ones.
  if (data.GoalDatas.empty() || data.GoalDatas.size() != goals.size()) return false;
  for (std::size_t i = 0; i < goals.size(); ++i) goals[i]->SetGoalData(data.GoalDatas[i]);
  return true;
}

namespace {

class GiveItem : public IQuestAction {
 public:
  bool Invoke(Player& player) override {
    // Returns false if the bag doesn't take the item, which makes InvokeAll skip the actions after
    // it.
    return PlayerItems::Of(player).Inventory().TryAddItem(itemInfo.GetItemInstance());
  }
  static void Describe(engine::Description<GiveItem>& d) {
    d.Field("itemInfo", &GiveItem::itemInfo);
  }

 private:
  ItemAssetInfo itemInfo;
};

// Gives all items, or none if the bag has too little room.
class GiveItems : public IQuestAction {
 public:
  bool Invoke(Player& player) override {
    ItemContainer::Items items;
    for (const ItemAssetInfo& info : itemsInfo) items.push_back(info.GetItemInstance());
    return PlayerItems::Of(player).Inventory().TryAddItems(items);
  }
  static void Describe(engine::Description<GiveItems>& d) {
    d.Field("itemsInfo", &GiveItems::itemsInfo);
  }

 private:
  std::vector<ItemAssetInfo> itemsInfo;
};

// Takes items from the bag. If the player has too few of them, takes none, but still returns true.
class RemoveItem : public IQuestAction {
 public:
  bool Invoke(Player& player) override {
    PlayerItems::Of(player).Inventory().TryRemoveItem(itemInfo);
    return true;
  }
  static void Describe(engine::Description<RemoveItem>& d) {
    d.Field("itemInfo", &RemoveItem::itemInfo);
  }

 private:
  ItemAssetInfo itemInfo;
};

// Handles each entry on its own: one that can't be removed doesn't hold back the others, and the
// result is true in any case.
class RemoveItems : public IQuestAction {
 public:
  bool Invoke(Player& player) override {
    for (const ItemAssetInfo& info : itemsInfo) {
      PlayerItems::Of(player).Inventory().TryRemoveItem(info);
    }
    return true;
  }
  static void Describe(engine::Description<RemoveItems>& d) {
    d.Field("itemsInfo", &RemoveItems::itemsInfo);
  }

 private:
  std::vector<ItemAssetInfo> itemsInfo;
};

class OpenLocation : public IQuestAction {
 public:
  bool Invoke(Player&) override {
    // Without a location manager nothing is unlocked, but the actions after this one still run.
    if (auto* manager = LocationManager::Instance()) {
      manager->UnlockLocationTeleportation(*locationAsset, true);
    }
    return true;
  }
  static void Describe(engine::Description<OpenLocation>& d) {
    d.Needed("locationAsset", &OpenLocation::locationAsset);
  }

 private:
  engine::Ref<LocationAsset> locationAsset;
};

// Quest.h has classes with the same names. So content files (JSON) must use the names here, which
// begin with "QuestsV3.".
template <class T>
using Registration = engine::ClassRegistration<T>;
// Nothing refers to these objects; they exist for what their constructors do. Changing a name
// breaks the content files that use it.
const Registration<Quest> quest("QuestsV3.Quest");
const Registration<QuestStep> questStep("QuestsV3.QuestStep");
const Registration<Goal> goal("QuestsV3.Goal");
const Registration<StartQuestModule> startQuestModule("QuestsV3.StartQuestModule");
const Registration<EndQuestModule> endQuestModule("QuestsV3.EndQuestModule");
const Registration<GiveItem> giveItem("QuestsV3.GiveItem");
const Registration<GiveItems> giveItems("QuestsV3.GiveItems");
const Registration<RemoveItem> removeItem("QuestsV3.RemoveItem");
const Registration<RemoveItems> removeItems("QuestsV3.RemoveItems");
const Registration<OpenLocation> openLocation("QuestsV3.OpenLocation");

}  // namespace
}  // namespace game::QuestsV3
