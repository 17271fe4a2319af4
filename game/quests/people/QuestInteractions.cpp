/*
 * Connects NPCs to the quest log: one action offers a quest, one counts a talk as progress, and
 * one lets the player hand a quest in. The base class caches the result of IsAvailableNow, and
 * Available returns this cached flag to the marks and to the Interact methods. Events of the quest
 * log and of the player's levels refresh the flag, and QuestGiver also refreshes it on a timer.
 * Construct must run before OnInitialize, because the first check already uses the quest asset.
 */
#include "game/quests/people/QuestInteractions.h"

#include <limits>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/RealTime.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Texts.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestWindow.h"
#include "game/quests/screens/TalkWindow.h"

namespace game {

ENGINE_CLASS(QuestGiver);
ENGINE_CLASS(QuestTalker);
ENGINE_CLASS(QuestFinisher);

void QuestInteraction::Construct(const ActionMarkSprites& newSprites, const QuestAsset& asset) {
  sprites = &newSprites;
  questAsset = &asset;
}

void QuestInteraction::OnInitialize() {
  Note().ChangedEvent.Add(this, &QuestInteraction::UpdateAvailabilityState);
  Player::Current()->Levels().ChangedEvent.Add(this, &QuestInteraction::UpdateAvailabilityState);
  UpdateAvailabilityState();
}

void QuestInteraction::UpdateAvailabilityState() {
  bool now = IsAvailableNow();
  // The new value is stored before the event is raised, so listeners that call Available already
  // see it. The flag starts as false, so a first check that finds the action unavailable raises
  // nothing.
  if (std::exchange(availabilityState, now) != now) ChangedEvent();
}

QuestNote& QuestInteraction::Note() { return QuestNote::Of(*Player::Current()); }

game::ActionMark QuestInteraction::Mark(game::ActionMark yellow, game::ActionMark blue) const {
  return questAsset->Type() == QuestType::RepeatableRealtime ? blue : yellow;
}

IInteractable::Data QuestInteraction::DataWith(game::ActionMark icon) const {
  return {Localize(questAsset->Name()), QuestTypeMethods::GetColor(questAsset->Type()),
          sprites->GetSprite(icon)};
}

IInteractable::Data QuestGiver::InteractableData() const {
  return DataWith(Mark(ActionMark::YellowExclamationMark, ActionMark::BlueExclamationMark));
}

game::ActionMark QuestGiver::ActionMark() const {
  if (!Available(*Player::Current())) return ActionMark::None;
  return Mark(ActionMark::YellowExclamationMark, ActionMark::BlueExclamationMark);
}

int QuestGiver::Urgency() const {
  return Quest().IsStory() ? std::numeric_limits<int>::max() : Quest().RequiredLvl();
}

// During the quest's cooldown the button stays visible, and shows the remaining time. But quests
// whose requirements the player doesn't meet are always hidden. Otherwise a player without a
// network would see all quests of the quest board, because their cooldowns can't be computed.
bool QuestGiver::HideUnavailable() const {
  // Any one of the three conditions hides the button. It stays visible only for a quest that is in
  // cooldown, isn't taken, and passes CanAccept.
  return !Note().InCooldown(Quest()) || Note().IsTaken(Quest()) ||
         !Quest().CanAccept(*Player::Current());
}

std::string QuestGiver::GetMessageUnavailable() const {
  if (Available(*Player::Current()) || HideUnavailable()) return "";
  const bool isOnBoard = Quest().Type() == QuestType::RepeatableRealtime;
  // This must come before the countdown, because the cooldown of a board quest can't be computed
  // without the real time.
  if (isOnBoard && !RealTime::CurrentTime()) return Localize("CheckYourInternetConnection");
  // The quest board may end the cooldown earlier, when it selects new quests. So this text says
  // "within", not "in".
  return Replace(Localize(isOnBoard ? "WillBeAvailableWithin" : "WillBeAvailableIn"), "{time}",
                 ToHoursString(Note().GetRemainingCooldownTime(Quest())));
}

void QuestGiver::Interact(Player&) {
  if (!Available(*Player::Current())) return;
  if (auto* window = UserInterface::GetWindow<QuestWindow>()) {
    window->Open(Quest(), QuestWindow::Mode::Offer);
  }
}

bool QuestGiver::IsAvailableNow() const { return Note().CanBeAccepted(Quest()); }

void QuestGiver::Update() {
  if (!QuestTypeMethods::IsRepeatable(Quest().Type())) return;
  updateTimer -= Time().Delta();
  // The timer starts at 0, so the first frame with a positive delta already runs the check. After
  // that, the timer counts down from 5 seconds again.
  if (updateTimer >= 0) return;
  updateTimer = updateEvery;
  UpdateAvailabilityState();
}

void QuestTalker::Construct(const ActionMarkSprites& newSprites, const QuestAsset& asset,
                            const std::string& goalName, const LocalizationString& whatIsSaid) {
  QuestInteraction::Construct(newSprites, asset);
  questGoalName = goalName;
  replicaText = whatIsSaid;
}

IInteractable::Data QuestTalker::InteractableData() const {
  IInteractable::Data data = DataWith(ActionMark::YellowQuestionMark);
  // Replaces the color that DataWith took from the quest's type, so a talk for a repeatable quest
  // looks the same as one for a single quest.
  data.NameColor = QuestTypeMethods::GetColor(QuestType::Single);
  return data;
}

game::ActionMark QuestTalker::ActionMark() const {
  return Available(*Player::Current()) ? ActionMark::YellowQuestionMark : ActionMark::None;
}

bool QuestTalker::IsAvailableNow() const {
  const Goal* goal = Note().FindGoalInProgress(Quest(), questGoalName);
  // Compares the running Quest object, not its asset. If the goal is still in progress after the
  // talk has counted, the action stays unavailable for that object.
  return goal && talkedAbout != &goal->Quest();
}

void QuestTalker::Interact(Player&) {
  if (!Available(*Player::Current())) return;
  if (auto* window = UserInterface::GetWindow<TalkWindow>()) {
    window->Open(Localize(Quest().Name()), replicaText.GetLocalizedValue(),
                 engine::Action(this, &QuestTalker::OnRead));
  }
}

void QuestTalker::OnRead() {
  // Looks the goal up again, because the quest log may have changed while the window was open.
  Goal* goal = Note().FindGoalInProgress(Quest(), questGoalName);
  // If CallActions returns false, talkedAbout stays unchanged, so the player can try the talk
  // again.
  if (!goal || !goal->CallActions(*Player::Current())) return;
  // Set before AddAmount, so that a check caused by the new progress already sees this talk as
  // counted.
  talkedAbout = &goal->Quest();
  goal->AddAmount(1);
}

IInteractable::Data QuestFinisher::InteractableData() const {
  return DataWith(Mark(ActionMark::YellowQuestionMark, ActionMark::BlueQuestionMark));
}

game::ActionMark QuestFinisher::ActionMark() const {
  if (Available(*Player::Current())) {
    return Mark(ActionMark::YellowQuestionMark, ActionMark::BlueQuestionMark);
  }
  // The grey mark shows that the quest is taken but can't be handed in yet.
  return Note().IsTaken(Quest()) ? ActionMark::GreyQuestionMark : ActionMark::None;
}

bool QuestFinisher::IsAvailableNow() const { return Note().CanBeFinished(Quest()); }

void QuestFinisher::Interact(Player&) {
  if (!Available(*Player::Current())) return;
  if (auto* window = UserInterface::GetWindow<QuestWindow>()) {
    window->Open(Quest(), QuestWindow::Mode::Finish);
  }
}

}  // namespace game
