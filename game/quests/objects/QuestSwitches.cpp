// Components that change a location as the player makes progress in quests. Each of them raises
// events, whose listeners are set in content files (JSON).
#include <algorithm>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/quests/QuestNote.h"

namespace game {

namespace {

QuestNote& CurrentNote() { return QuestNote::Of(*Player::Current()); }

// Chooses one of three events by the state of a goal, and raises it. Does this at the start, and
// again after each change in the quest log.
class QuestGoalEvent : public engine::Component {
 public:
  void UpdateState() {
    const engine::AuthoredEvent<>& chosen = ChooseEvent();
    chosen();
  }

  static void Describe(engine::Description<QuestGoalEvent>& d) {
    d.Needed("questAsset", &QuestGoalEvent::questAsset)
        .Needed("questGoalName", &QuestGoalEvent::questGoalName)
        .Field("notTakenState", &QuestGoalEvent::notTakenState)
        .Field("inProgressState", &QuestGoalEvent::inProgressState)
        .Field("completeState", &QuestGoalEvent::completeState)
        .Method("UpdateState", &QuestGoalEvent::UpdateState);
  }

 protected:
  void Start() override {
    UpdateState();
    CurrentNote().ChangedEvent.Add(this, &QuestGoalEvent::UpdateState);
  }

 private:
  const engine::AuthoredEvent<>& ChooseEvent() const {
    const QuestNote& note = CurrentNote();
    if (note.IsFinished(*questAsset) || note.IsCompleted(*questAsset)) return completeState;
    Quest* quest = note.FindQuestInProgress(*questAsset);
    if (!quest) return notTakenState;
    if (quest->FindGoalInProgress(questGoalName)) return inProgressState;
    // If the goal is neither in progress nor complete, it belongs to a later step.
    return quest->HasCompletedGoal(questGoalName) ? completeState : notTakenState;
  }

  engine::Ref<QuestAsset> questAsset;
  std::string questGoalName;
  engine::AuthoredEvent<> notTakenState;
  engine::AuthoredEvent<> inProgressState;
  engine::AuthoredEvent<> completeState;
};
ENGINE_CLASS(QuestGoalEvent);

// Runs its action once, as soon as the quest is finished.
class ActionIfQuestIsFinished : public engine::Component {
 public:
  void Check() {
    if (done || !CurrentNote().IsFinished(*quest)) return;
    done = true;
    CurrentNote().ChangedEvent.Remove(this, &ActionIfQuestIsFinished::Check);
    action();
  }

  static void Describe(engine::Description<ActionIfQuestIsFinished>& d) {
    d.Needed("quest", &ActionIfQuestIsFinished::quest)
        .Field("action", &ActionIfQuestIsFinished::action)
        .Method("Check", &ActionIfQuestIsFinished::Check);
  }

 protected:
  void Awake() override {
    CurrentNote().ChangedEvent.Add(this, &ActionIfQuestIsFinished::Check);
    Check();
  }

 private:
  engine::Ref<QuestAsset> quest;
  engine::AuthoredEvent<> action;
  bool done = false;
};
ENGINE_CLASS(ActionIfQuestIsFinished);

// Runs its action if the quest is in one of several states. Checks the state when the object
// awakes, or when an event in a content file (JSON) calls TryTrigger.
class ActionOnQuestState : public engine::Component {
 public:
  void TryTrigger() {
    if (std::ranges::any_of(questStates, [this](QuestState state) { return IsIn(state); })) {
      Trigger();
    }
  }
  void Trigger() { triggerAction(); }

  static void Describe(engine::Description<ActionOnQuestState>& d) {
    d.Needed("questBase", &ActionOnQuestState::questBase)
        .Needed("questStates", &ActionOnQuestState::questStates)
        .Field("triggerOn", &ActionOnQuestState::triggerOn)
        .Field("triggerAction", &ActionOnQuestState::triggerAction)
        .Method("TryTrigger", &ActionOnQuestState::TryTrigger)
        .Method("Trigger", &ActionOnQuestState::Trigger);
  }

 protected:
  void Awake() override {
    if (triggerOn == EngineMethod::OnWake) TryTrigger();
  }

 private:
  // Several states can be true at once. A quest that was finished and not taken again is Finished
  // and NotTaken. A quest with all goals complete is Taken and Completed.
  bool IsIn(QuestState state) const {
    const QuestNote& note = CurrentNote();
    switch (state) {
      case QuestState::NotTaken:
        return !note.IsTaken(*questBase);
      case QuestState::Taken:
        return note.IsTaken(*questBase);
      case QuestState::Completed:
        return note.IsCompleted(*questBase);
      case QuestState::Finished:
        return note.IsFinished(*questBase);
    }
    return false;
  }

  engine::Ref<QuestAsset> questBase;
  std::vector<QuestState> questStates;
  EngineMethod triggerOn = EngineMethod::OnWake;
  engine::AuthoredEvent<> triggerAction;
};
ENGINE_CLASS(ActionOnQuestState);

// Raises one event while a goal is in progress, and another one while it isn't. Does this at the
// start, and again after each change in the quest log.
class GoalProgressChecker : public engine::Component {
 public:
  void UpdateInteractable() {
    if (CurrentNote().FindGoalInProgress(*questInProgress, questGoalName)) {
      inProgressEvent();
    } else {
      notInProgressEvent();
    }
  }

  static void Describe(engine::Description<GoalProgressChecker>& d) {
    d.Needed("questInProgress", &GoalProgressChecker::questInProgress)
        .Needed("questGoalName", &GoalProgressChecker::questGoalName)
        .Field("inProgressEvent", &GoalProgressChecker::inProgressEvent)
        .Field("notInProgressEvent", &GoalProgressChecker::notInProgressEvent)
        .Method("UpdateInteractable", &GoalProgressChecker::UpdateInteractable);
  }

 protected:
  void Start() override {
    UpdateInteractable();
    CurrentNote().ChangedEvent.Add(this, &GoalProgressChecker::UpdateInteractable);
  }

 private:
  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
  engine::AuthoredEvent<> inProgressEvent;
  engine::AuthoredEvent<> notInProgressEvent;
};
ENGINE_CLASS(GoalProgressChecker);

}  // namespace
}  // namespace game
