/*
 * Shows the taken quests as tabs, with the details of the chosen quest beside them. Open stores
 * the note and calls Refresh, which builds one tab per quest; choosing a tab shows its quest in
 * the QuestInspector and selects it in the note. OnAbandon only asks for a confirmation. Once that
 * is given, AbandonEvent reaches AbandonQuest, which changes the note and builds the tabs again.
 */
#include "game/quests/screens/TakenQuestsUI.h"

#include <algorithm>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/widgets/choices/TabsPanel.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"

namespace game {

ENGINE_CLASS(QuestInspector);
ENGINE_CLASS(TakenQuestsUI);

void QuestInspector::Describe(engine::Description<QuestInspector>& d) {
  d.Needed("nameText", &QuestInspector::nameText)
      .Needed("goalsText", &QuestInspector::goalsText)
      .Needed("rewards", &QuestInspector::rewards)
      .Method("OnAbandon", &QuestInspector::OnAbandon);
}

void QuestInspector::Inspect(Quest& inspected, bool inProgress) {
  quest = &inspected;
  nameText->SetText(quest->GetLocalizedName());
  // Goals of later steps are dark grey, which would be unreadable on the background of this window.
  // Use a lighter grey.
  const std::string goals =
      Replace(quest->GetObjectivesDescription(inProgress), "#404040", "#8a8296");
  goalsText->SetText("<color=#b9c5e4>" + Localize("Objectives") + ":</color>\n" + goals);
  rewards->SetTranslation(quest->GetRewards());
}

void QuestInspector::OnAbandon() {
  // Captures the quest that is shown now, so a later Inspect doesn't change which quest is
  // abandoned. Both references are checked because the inspector or the quest may be gone by the
  // time the player confirms.
  auto abandon = [self = engine::Ref(this), asked = quest] {
    if (self && asked) self->AbandonEvent(*asked);
  };
  UserInterface::GenericWindows().GetDefaultWindow().Open(Localize("QuestAbandoning"),
                                                          Localize("AbandoningQuestDescription"),
                                                          Localize("Abandon"), abandon);
}

void TakenQuestsUI::Describe(engine::Description<TakenQuestsUI>& d) {
  d.Base<Window>()
      .Needed("questUI", &TakenQuestsUI::questUI)
      .Needed("noQuestsText", &TakenQuestsUI::noQuestsText)
      .Needed("tabsPanel", &TakenQuestsUI::tabsPanel)
      .Needed("tabs", &TakenQuestsUI::tabs);
}

void TakenQuestsUI::Open(QuestNote& note) {
  // questsNote is still null at the first opening. The check keeps later openings from adding the
  // handler again.
  if (!questsNote) questUI->AbandonEvent.Add(this, &TakenQuestsUI::AbandonQuest);
  questsNote = &note;
  Window::Open();
  Refresh();
}

void TakenQuestsUI::Refresh() {
  std::vector<TabData> data;
  for (const auto& each : questsNote->TakenQuests()) {
    data.push_back({each->GetLocalizedName(), [this, quest = engine::Ref(each.get())] {
                      // The tab may outlive its quest, so it holds a reference that can be tested.
                      if (!quest) return;
                      questUI->Inspect(*quest, true);
                      questsNote->SetSelectedQuest(quest.Get());
                    }});
  }
  tabs->SetActive(!data.empty());
  questUI->Object().SetActive(!data.empty());
  noQuestsText->SetActive(data.empty());
  tabsPanel->SetTranslation(data);
  // A negative index becomes 0, which opens the first tab.
  if (!data.empty()) tabsPanel->SelectTabOfIndex(std::max(questsNote->SelectedQuestIndex(), 0));
}

void TakenQuestsUI::AbandonQuest(Quest& quest) {
  questsNote->AbandonQuest(quest);
  Refresh();
}

}  // namespace game
