/*
 * Shows the selected quest with its open goals, and remembers whether the player has folded the
 * view. QuestHUD follows the selection in the quest log and passes the quest to QuestPanel, which
 * listens to that quest's own event. A new selection therefore arrives through Track, and progress
 * through OnProgress. Both lead to UpdateState, which rebuilds the rows from GetObjectives.
 */
#include "game/quests/screens/QuestHUD.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveKey.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/TakenQuestsUI.h"

namespace game {

ENGINE_CLASS(ObjectivePanel);
ENGINE_CLASS(QuestPanel);
ENGINE_CLASS(QuestHUD);

namespace {

// For a new hero, the saved value is an empty text and not a number. GetInt then returns its
// default, so the panel isn't folded.
const SaveKey enabledKey("QuestHUDEnabled", SaveKey::Kind::Text);

}  // namespace

void ObjectivePanel::Describe(engine::Description<ObjectivePanel>& d) {
  d.Needed("objectivesText", &ObjectivePanel::objectivesText)
      .Needed("iconRenderer", &ObjectivePanel::iconRenderer)
      .Needed("notCompleteSprite", &ObjectivePanel::notCompleteSprite)
      .Needed("completeSprite", &ObjectivePanel::completeSprite);
}

void ObjectivePanel::Translate(const std::string& text, bool isCompleted) {
  objectivesText->SetText(text);
  iconRenderer->SetSprite(isCompleted ? completeSprite : notCompleteSprite);
}

void QuestPanel::Describe(engine::Description<QuestPanel>& d) {
  d.Needed("nameText", &QuestPanel::nameText)
      .Needed("content", &QuestPanel::content)
      .Needed("objectivePanelTemplate", &QuestPanel::objectivePanelTemplate)
      .Field("progressSound", &QuestPanel::progressSound);
}

void QuestPanel::Translate(Quest* quest) {
  // Null isn't skipped, even if no quest was shown before, so that UpdateState also hides the
  // panel on the first call.
  if (quest && quest == currentQuest.Get()) return;
  // Without this, the panel would still react to progress in a quest that it no longer shows.
  if (currentQuest) currentQuest->ChangedEvent.Remove(this, &QuestPanel::OnProgress);
  currentQuest = quest;
  if (quest) quest->ChangedEvent.Add(this, &QuestPanel::OnProgress);
  UpdateState();
}

void QuestPanel::OnProgress() {
  // Compares the lines before and after, so a change that leaves the text the same plays no sound.
  // Translate calls UpdateState directly, so selecting another quest is silent, too.
  const auto before = shownObjectives;
  UpdateState();
  if (shownObjectives != before) AudioManager::Play(progressSound);
}

void QuestPanel::UpdateState() {
  Object().SetActive(bool(currentQuest));
  shownObjectives.clear();
  if (currentQuest) {
    nameText->SetText(currentQuest->GetLocalizedName());
    shownObjectives = GetObjectives(*currentQuest);
  }
  // No row is marked as complete, because GetObjectives leaves out completed goals. The line about
  // returning to the NPC also gets the icon for open goals.
  objectivePanels.Show(shownObjectives, [](ObjectivePanel& row, const std::string& line) {
    row.Translate(line, false);
  });
}

std::vector<std::string> QuestPanel::GetObjectives(const Quest& quest) {
  if (quest.IsCompleted()) {
    std::string report = quest.GetReportObjectiveDescription();
    // Remove the line break at the end. Only the list of all quests needs it, to separate this text
    // from the next one.
    if (report.ends_with('\n')) report.pop_back();
    return {std::move(report)};
  }
  std::vector<std::string> lines;
  for (const Goal& goal : quest.CurrentObjectives()) {
    if (!goal.IsCompleted()) lines.push_back(goal.ToString(true));
  }
  return lines;
}

ObjectivePanel* QuestPanel::CreatePanel() { return &objectivePanelTemplate.Create(content.Get()); }

void QuestHUD::Describe(engine::Description<QuestHUD>& d) {
  d.Needed("questPanel", &QuestHUD::questPanel)
      .Needed("scroll", &QuestHUD::scroll)
      .Needed("tick", &QuestHUD::tick)
      .Method("OnContentClick", &QuestHUD::OnContentClick);
}

void QuestHUD::Initialize(Player& player) {
  questJournal = &QuestNote::Of(player);
  questJournal->SelectedQuestChangedEvent.Add(this, &QuestHUD::Track);
  Track();
  // The key is made from the player's id, so the folded state is kept separately for each id.
  saveKey = enabledKey.Of(player.Id());
  const bool revealed = SaveSystem::Settings().GetInt(saveKey, 1) != 0;
  scroll->SetActive(revealed);
  tick->SetValue(revealed);
  // Added only after SetValue, so that restoring the saved state can't call OnTickChanged and
  // write the value again.
  tick->Changed.Add(this, &QuestHUD::OnTickChanged);
}

void QuestHUD::Track() {
  Quest* selected = questJournal->SelectedQuest();
  questPanel->Translate(selected);
  Object().SetActive(selected != nullptr);
}

void QuestHUD::OnTickChanged(bool value) {
  scroll->SetActive(value);
  SaveSystem::Settings().SetInt(saveKey, value ? 1 : 0);
}

void QuestHUD::OnContentClick() {
  if (auto* window = UserInterface::GetWindow<TakenQuestsUI>()) window->Open(*questJournal);
}

}  // namespace game
