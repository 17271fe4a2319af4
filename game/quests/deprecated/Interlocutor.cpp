/*
 * Gives an NPC its quest tasks and shows a mark for the most important one. Interlocutor adds a
 * component to its own object for each task, and the component creates an interactable that is
 * active while there is something to do. OnChanged switches the interactable and raises
 * ChangedEvent, so that UpdateStatus picks the mark again. InteractedEvent makes the NPC turn to
 * the player, and a successful dialogue leads to an offer, an attempt to hand in the quest, or
 * progress of a goal.
 */
#include "game/quests/deprecated/Interlocutor.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/people/NPCName.h"
#include "game/people/dialogues/DialoguePanel.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestWindow.h"
#include "game/world/interaction/Interactables.h"

namespace game::DialoguesV2 {

static const engine::ClassRegistration<Interlocutor> interlocutor("DialoguesV2.Interlocutor");

namespace {

const engine::Color yellow = engine::Color::Hex(0xffeb04);
const engine::Color orange(1, 0.64f, 0);

}  // namespace

InterlocutorStatus IInterlocutorResponsibility::Status() const {
  return interactable && interactable->Object().IsActive() ? GetLook().status
                                                           : InterlocutorStatus::None;
}

// HasSomethingToDo is called from here through OnChanged, so a derived class must set the fields
// it reads before it calls Construct. The Interlocutor doesn't listen to ChangedEvent yet, which
// is why AddResponsibility calls UpdateStatus itself.
void IInterlocutorResponsibility::Construct(Interlocutor& owner, const engine::BoxCollider& box) {
  interlocutor = &owner;
  constexpr int order = 10;
  interactable = &Interactable::Create(
      Object(), box, [this](Player& toucher) { OnIteract(toucher); },
      [this] { return GetInteractableData(); }, order);
  OnChanged();
}

void IInterlocutorResponsibility::OnChanged() {
  // Switch the object first: UpdateStatus, which listens to the event, calls Status, and that
  // depends on whether the object is active.
  interactable->Object().SetActive(HasSomethingToDo());
  ChangedEvent();
}

void IInterlocutorResponsibility::RemoveTarget() { interactable->Object().Destroy(); }

IInteractable::Data IInterlocutorResponsibility::GetInteractableData() const {
  const Look look = GetLook();
  return {look.name, look.color, interlocutor->Icon()};
}

void QuestResponsibility::Initialize(Interlocutor& owner, const game::QuestAsset& asset,
                                     const engine::BoxCollider& box) {
  questAsset = &asset;
  player = Player::Current();
  Construct(owner, box);
  // Subscribe after Construct, because OnChanged needs the interactable.
  QuestNote::Of(*player).ChangedEvent.Add(this, &QuestResponsibility::OnChanged);
}

IInterlocutorResponsibility::Look QuestGiver::GetLook() const {
  return {"Quest", yellow, InterlocutorStatus::YellowExclamationMark};
}

bool QuestGiver::HasSomethingToDo() const {
  const QuestNote& note = QuestNote::Of(Owner());
  return !note.IsFinished(Quest()) && !note.IsTaken(Quest()) && Quest().CanAccept(Owner());
}

void QuestGiver::OnDialogueEnd(EndResult result) {
  auto* window = UserInterface::GetWindow<QuestWindow>();
  // A successful dialogue only opens the offer; the quest isn't taken here.
  if (result == EndResult::Successful && window) window->Open(Quest(), QuestWindow::Mode::Offer);
}

IInterlocutorResponsibility::Look QuestFinisher::GetLook() const {
  return {"Finish Quest", yellow, InterlocutorStatus::YellowQuestionMark};
}

bool QuestFinisher::HasSomethingToDo() const { return QuestNote::Of(Owner()).IsCompleted(Quest()); }

void QuestFinisher::OnDialogueEnd(EndResult result) {
  if (result == EndResult::Successful) QuestNote::Of(Owner()).TryFinishQuest(Quest());
}

void Talker::Initialize(Interlocutor& owner, const DialogueAsset& dialogue, game::Goal& goal,
                        const engine::BoxCollider& box) {
  dialogueAsset = &dialogue;
  talkGoal = &goal;
  Construct(owner, box);
}

IInterlocutorResponsibility::Look Talker::GetLook() const {
  return {"Speak", orange, InterlocutorStatus::OrangeQuestionMark};
}

bool Talker::HasSomethingToDo() const { return talkGoal && !talkGoal->IsCompleted(); }

void Talker::OnIteract(Player& toucher) {
  if (auto* panel = UserInterface::GetWindow<DialoguePanel>()) {
    panel->Open(Dialogue(*dialogueAsset), Owner().NpcName().Name(),
                engine::Delegate<EndResult>(this, &Talker::OnDialogueEnd));
  }
  // Raised even if there is no panel, so the NPC turns to the player in any case.
  InteractedEvent(toucher);
}

void Talker::OnDialogueEnd(EndResult result) {
  // The goal is tested again, because it may be gone by the time the dialogue ends.
  if (result == EndResult::Successful && talkGoal) talkGoal->AddAmount(1);
}

void Talker::OnTerminated() {
  // The interactable's callbacks use this component, so the interactable is removed first.
  RemoveTarget();
  Destroy();
}

void Interlocutor::Describe(engine::Description<Interlocutor>& d) {
  d.Field("icon", &Interlocutor::icon)
      .Needed("npcName", &Interlocutor::npcName)
      .Needed("collider", &Interlocutor::collider)
      .Needed("questStatusText", &Interlocutor::questStatusText);
}

void Interlocutor::Awake() { questStatusText->SetText(""); }

void Interlocutor::AddQuestGiver(const game::QuestAsset& quest) {
  auto& added = Object().Add<QuestGiver>();
  // Initialize creates the interactable, so it must come before AddResponsibility, which reads the
  // status.
  added.Initialize(*this, quest, *collider);
  AddResponsibility(added);
}

void Interlocutor::AddQuestFinisher(const game::QuestAsset& quest) {
  auto& added = Object().Add<QuestFinisher>();
  added.Initialize(*this, quest, *collider);
  AddResponsibility(added);
}

void Interlocutor::AddTalker(const DialogueAsset& dialogue, game::Goal& goal) {
  auto& added = Object().Add<Talker>();
  added.Initialize(*this, dialogue, goal, *collider);
  AddResponsibility(added);
}

void Interlocutor::AddResponsibility(IInterlocutorResponsibility& responsibility) {
  responsibilities.push_back(&responsibility);
  responsibility.ChangedEvent.Add(this, &Interlocutor::UpdateStatus);
  responsibility.InteractedEvent.Add(this, &Interlocutor::OnInteract);
  responsibility.DestroyedEvent.Add(this, &Interlocutor::RemoveResponsibility);
  UpdateStatus();
}

void Interlocutor::RemoveResponsibility(IInterlocutorResponsibility& responsibility) {
  std::erase(responsibilities, &responsibility);
  responsibility.ChangedEvent.Remove(this, &Interlocutor::UpdateStatus);
  responsibility.InteractedEvent.Remove(this, &Interlocutor::OnInteract);
  UpdateStatus();
}

void Interlocutor::UpdateStatus() {
  auto highest = InterlocutorStatus::None;
  // The order of the values in InterlocutorStatus is the order of importance. Inactive tasks give
  // None, and so can't win.
  for (const auto* each : responsibilities) highest = std::max(highest, each->Status());
  if (highest == InterlocutorStatus::None) return questStatusText->SetText("");
  const bool isOffer = highest == InterlocutorStatus::YellowExclamationMark;
  questStatusText->SetText(isOffer ? "!" : "?");
  // Handing in a quest and talking for a goal share the question mark, and differ in color.
  questStatusText->color = highest == InterlocutorStatus::OrangeQuestionMark ? orange : yellow;
}

void Interlocutor::OnInteract(Player& player) {
  // LookAt may change the sign of the NPC's scale, which UpdateTextScale then copies, so the order
  // matters.
  LookAt(player.Object());
  UpdateTextScale();
}

void Interlocutor::LookAt(const engine::SceneObject& target) {
  const engine::Vector2 scale = Object().LocalScale();
  const float way = target.Position().x - Object().Position().x;
  // The sign of scale.x gives the side the NPC faces, and that of way the side of the target. A
  // negative product means they differ. With scale.x 1, the NPC at x 5 and the target at 2, way is
  // -3, so scale.x becomes -1. A target at the same x changes nothing.
  if (scale.x * way < 0) Object().SetLocalScale({-scale.x, scale.y});
}

// The NPC may be mirrored. Mirror the text a second time, so that it stays readable.
void Interlocutor::UpdateTextScale() {
  // The two scales multiply: for a mirrored NPC, -1 times -1 gives 1.
  questStatusText->Object().SetLocalScale(Object().LocalScale());
}

}  // namespace game::DialoguesV2
