/*
 * Gives an NPC its name, icon and mark from the quests in its dialogue graph, and shows the texts
 * of that graph in a window. A change in the player's QuestNote sets a flag, and the look is
 * computed at once if the NPC is visible, or else when it becomes visible. Interact starts the
 * graph with Roll. Open prints one text and gives each answer button an action that rolls the
 * graph on from that answer's next node. Open pauses with the window as the caller, and both Close
 * and OnDestroy unpause with the same caller.
 */
#include "game/quests/deprecated/OldInterlocutor.h"

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/text/WorldText.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/Settings.h"
#include "game/people/NPCName.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/quests/QuestNote.h"
#include "game/ui/cutscenes/Printer.h"

namespace game {

ENGINE_CLASS(OldInterlocutor);
ENGINE_CLASS(OldDialogueUI);
// Registered under a name that differs from the class name, so content has to use
// "OldDialogueVariantUI".
static const engine::ClassRegistration<DialogueVariantUI> variantUI("OldDialogueVariantUI");

namespace {

const std::string& InPlayersLanguage(const Translation& text) {
  const std::string& own = text.Text(Settings::CurrentLanguage);
  return own.empty() ? text.Text(Language::English) : own;
}

}  // namespace

void OldInterlocutor::Describe(engine::Description<OldInterlocutor>& d) {
  d.Base<InteractAction>()
      .Needed("dialogue", &OldInterlocutor::dialogue)
      .Field("talkIcon", &OldInterlocutor::talkIcon)
      .Field("hasQuestIcon", &OldInterlocutor::hasQuestIcon)
      .Field("finishQuestIcon", &OldInterlocutor::finishQuestIcon)
      .Field("questStatusText", &OldInterlocutor::questStatusText);
}

void OldInterlocutor::Awake() {
  // OnEnable dereferences this, so there must be a current player by the time the component is
  // enabled.
  player = Player::Current();
  if (questStatusText) questStatusText->SetText("");
}

void OldInterlocutor::OnEnable() {
  QuestNote::Of(*player).ChangedEvent.Add(this, &OldInterlocutor::SetDirty);
  // Quest changes are not heard while the component is disabled, so the look has to be computed
  // again.
  SetDirty();
}

void OldInterlocutor::OnDisable() {
  if (player) QuestNote::Of(*player).ChangedEvent.Remove(this, &OldInterlocutor::SetDirty);
}

void OldInterlocutor::SetDirty() {
  dirty = true;
  if (isVisible) OnVisible();
}

void OldInterlocutor::OnVisible() {
  isVisible = true;
  // Several changes while the NPC is off the screen lead to one UpdateUI, and coming back without
  // a change leads to none.
  if (std::exchange(dirty, false)) UpdateUI();
}

void OldInterlocutor::UpdateUI() {
  const engine::Color orange = engine::Color::Hex(0xffa800);
  // Start from the look for plain talk, because an earlier call may have left the look of a quest
  // behind.
  std::string nameKey = "Speak";
  icon = talkIcon;
  actionMark = ActionMark::None;
  color = {1, 1, 1};
  // The order sets the priority: completed, then taken, then available. With one completed and one
  // available quest, the NPC shows the completed one's name and the yellow question mark.
  if (const Quest* completed = dialogue->FindCompletedQuest(*player)) {
    nameKey = completed->Name();
    icon = finishQuestIcon;
    actionMark = ActionMark::YellowQuestionMark;
    color = orange;
  } else if (const Quest* taken = dialogue->FindTakenQuest(*player)) {
    // A taken quest changes only the name. The talk icon, the white color and the missing mark
    // stay.
    nameKey = taken->Name();
  } else if (const QuestAsset* available = dialogue->FindAvailableQuest(*player)) {
    nameKey = available->Name();
    icon = hasQuestIcon;
    actionMark = ActionMark::YellowExclamationMark;
    color = orange;
  }
  interactionName = Localize(nameKey);
  // Comes last, so that listeners that ask for InteractableData or ActionMark get the new values.
  ChangedEvent();
}

IInteractable::Data OldInterlocutor::InteractableData() const {
  return {interactionName, color, icon};
}

void OldInterlocutor::Interact(Player& toucher) {
  player = &toucher;
  dialogue->Roll(*this, toucher);
}

void DialogueVariantUI::Describe(engine::Description<DialogueVariantUI>& d) {
  d.Needed("nameText", &DialogueVariantUI::nameText).Method("OnClick", &DialogueVariantUI::OnClick);
}

void DialogueVariantUI::SetTranslation(const std::string& text, std::function<void()> newAction) {
  nameText->SetText(text);
  action = std::move(newAction);
}

void DialogueVariantUI::OnClick() {
  if (auto call = action) call();  // copies the function first: calling it may replace action
  AudioManager::PlaySound("Button3");
}

void OldDialogueUI::Describe(engine::Description<OldDialogueUI>& d) {
  d.Needed("nameText", &OldDialogueUI::nameText)
      .Needed("replicasText", &OldDialogueUI::replicasText)
      .Needed("variantUIs", &OldDialogueUI::variantUIs)
      .Needed("variantsParent", &OldDialogueUI::variantsParent)
      .Method("ForcePrintAll", &OldDialogueUI::ForcePrintAll);
}

void OldDialogueUI::Open(const Dialogues::DataAssets::Replica& replica,
                         OldInterlocutor& interlocutor, Player& player) {
  Pause(*this);
  Object().SetActive(true);
  nameText->SetText(interlocutor.NpcName().Localize());
  // Ends a ShowVariants that still waits for an earlier text, so that only one routine switches
  // variantsParent.
  StopAllRoutines();
  // Print comes before the routine starts. Otherwise ShowVariants could find nothing printing and
  // show the answers at once.
  replicasText->Print(InPlayersLanguage(replica.Text()));
  StartRoutine(ShowVariants());
  // The buttons are reused for each text. With 4 buttons and 2 answers, buttons 0 and 1 get new
  // actions, and 2 and 3 are hidden.
  for (std::size_t i = 0; i < variantUIs.size(); ++i) {
    const bool isUsed = i < replica.Variants().size();
    variantUIs[i]->Object().SetActive(isUsed);
    if (!isUsed) continue;
    const auto& variant = replica.Variants()[i];
    // The click comes later, when the NPC or the player may be gone. The action therefore holds
    // Refs and does nothing if either is null.
    variantUIs[i]->SetTranslation(
        InPlayersLanguage(variant.text),
        [next = variant.nextNode, talker = engine::Ref(&interlocutor), who = engine::Ref(&player)] {
          if (talker && who) talker->Dialogue().Roll(next.Get(), *talker, *who);
        });
  }
}

engine::Routine OldDialogueUI::ShowVariants() {
  variantsParent->SetActive(false);
  while (replicasText->IsPrinting()) co_yield engine::NextFrame{};
  variantsParent->SetActive(true);
}

void OldDialogueUI::ForcePrintAll() { replicasText->ForcePrintAll(); }

void OldDialogueUI::Close() {
  Unpause(*this);
  Object().SetActive(false);
  AudioManager::PlaySound("Button2");
}

}  // namespace game
