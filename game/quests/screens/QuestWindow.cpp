/*
 * Fills the window in which the player takes on a quest or hands it in. Open stores the quest, the
 * mode and both callbacks, then fills the text groups and the reward rows before the base window
 * opens. TryAccept asks the current player's QuestNote to take on or finish the quest, runs the
 * accepted callback and closes the window. OnClosed runs the refused callback if TryAccept hasn't
 * emptied it before.
 */
#include "game/quests/screens/QuestWindow.h"

#include <utility>

#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemInstance.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/FlyingReward.h"

namespace game {

ENGINE_CLASS(TextGroup);
ENGINE_CLASS(RewardTranslation);
ENGINE_CLASS(QuestRewardsInspector);
ENGINE_CLASS(QuestWindow);

namespace {

// In pixels on the screen.
engine::Vector2 CenterOf(const engine::RectTransform& rect) {
  return rect.ToScreen().Point(rect.LocalRect().Center());
}

}  // namespace

void TextGroup::Describe(engine::Description<TextGroup>& d) {
  d.Needed("headerText", &TextGroup::headerText)
      .Needed("descriptionText", &TextGroup::descriptionText);
}

// If the description is empty or holds nothing but line breaks, find_last_not_of returns npos.
// Adding 1 wraps that to 0, so substr yields an empty text instead of failing.
void TextGroup::SetTranslation(const std::string& header, const std::string& description) {
  headerText->SetText(header);
  // Lists of goals end with a line break. Remove it.
  descriptionText->SetText(description.substr(0, description.find_last_not_of('\n') + 1));
  Object().SetActive(!description.empty());
}

void RewardTranslation::Describe(engine::Description<RewardTranslation>& d) {
  d.Needed("translation", &RewardTranslation::translation)
      .Needed("nameText", &RewardTranslation::nameText);
}

void RewardTranslation::SetTranslation(const ItemAssetInfo& info) {
  translation->SetTranslation(info.GetExample());
  nameText->SetText(Localize(info.Asset()->Name()));
  nameText->SetColor(info.Asset()->Rarity()->Color());
  // Kept because LetFly needs the icon later, when the ItemAssetInfo may no longer exist.
  icon = info.Asset()->Icon();
}

engine::Vector2 RewardTranslation::TilePosition() const {
  return CenterOf(translation->Object().GetOrAdd<engine::RectTransform>());
}

// The null icon also makes LetFly skip this row.
void RewardTranslation::Clear() {
  icon = nullptr;
  translation->Clear();
  nameText->SetText("");
}

void QuestRewardsInspector::Describe(engine::Description<QuestRewardsInspector>& d) {
  d.Needed("content", &QuestRewardsInspector::content)
      .Needed("translationTemplate", &QuestRewardsInspector::translationTemplate)
      .Field("flyingTemplate", &QuestRewardsInspector::flyingTemplate);
}

// The list gets its rows from CreateTranslation. Without rewards, the whole inspector is hidden.
void QuestRewardsInspector::SetTranslation(const std::vector<ItemAssetInfo>& infos) {
  translations.Show(
      infos, [](RewardTranslation& row, const ItemAssetInfo& info) { row.SetTranslation(info); });
  Object().SetActive(!infos.empty());
}

void QuestRewardsInspector::LetFly(engine::Vector2 target, engine::SceneObject& canvas) const {
  for (const RewardTranslation* each : translations) {
    // flyingTemplate is registered with Field, not Needed, so it may be unset. Then no icon flies.
    if (!each->Icon() || !flyingTemplate) continue;
    flyingTemplate.Create(&canvas).Fly(each->Icon(), each->TilePosition(), target);
  }
}

RewardTranslation* QuestRewardsInspector::CreateTranslation() {
  return &translationTemplate.Create(content.Get());
}

void QuestWindow::Describe(engine::Description<QuestWindow>& d) {
  d.Base<Window>()
      .Needed("nameText", &QuestWindow::nameText)
      .Needed("cancelButtonText", &QuestWindow::cancelButtonText)
      .Needed("acceptButtonText", &QuestWindow::acceptButtonText)
      .Needed("objectiveGroup", &QuestWindow::objectiveGroup)
      .Needed("descriptionGroup", &QuestWindow::descriptionGroup)
      .Needed("rewardsInspector", &QuestWindow::rewardsInspector)
      .Field("bag", &QuestWindow::bag)
      .Field("acceptedSound", &QuestWindow::acceptedSound)
      .Field("finishedSound", &QuestWindow::finishedSound)
      .Method("TryAccept", &QuestWindow::TryAccept);
}

// Keeps just a pointer to the quest, so the quest must outlive the use of this window. A current
// player must exist, because the rewards are computed for that player.
void QuestWindow::Open(const QuestAsset& quest, Mode openMode, Callback accepted,
                       Callback refused) {
  questAsset = &quest;
  mode = openMode;
  onAccepted = std::move(accepted);
  onRefused = std::move(refused);
  nameText->SetText(Localize(quest.Name()));
  rewardsInspector->SetTranslation(quest.GetRewards(*Player::Current()));
  const bool isOffer = mode == Mode::Offer;
  if (isOffer) {
    objectiveGroup->SetTranslation(Localize("Objective"), quest.GetPrimaryObjectivesDescription());
    descriptionGroup->SetTranslation(Localize("Description"),
                                     quest.StartModule().LocalizedReplicaText());
  } else {
    // Clear sets an empty description, which hides the group: goals are shown for an offer, not
    // when the quest is handed in.
    objectiveGroup->Clear();
    descriptionGroup->SetTranslation(Localize("Description"),
                                     quest.EndModule().LocalizedReplicaText());
  }
  acceptButtonText->SetText(isOffer ? Localize("Accept") : Localize("Finish"));
  cancelButtonText->SetText(isOffer ? Localize("Cancel") : Localize("Wait"));
  Window::Open();
}

void QuestWindow::TryAccept() {
  QuestNote& note = QuestNote::Of(*Player::Current());
  if (mode == Mode::Offer) {
    // If the quest can't be taken on, there is no sound, but the accepted callback still runs and
    // the window still closes.
    if (note.TryTakeOn(*questAsset)) AudioManager::Play(acceptedSound);
  } else {
    if (note.TryHandIn(*questAsset)) {
      AudioManager::Play(finishedSound);
      // The icons are created under the window's parent, not under the window itself, because the
      // window closes right after this.
      if (bag) rewardsInspector->LetFly(CenterOf(*bag), *Object().Parent());
    }
  }
  // Must happen before Close. Otherwise OnClosed would find the callback and report a refusal
  // after an accept.
  onRefused = {};
  // The member is emptied before the call, so the same callback can't run a second time.
  if (Callback accepted = std::exchange(onAccepted, {})) accepted();
  Close();
}

void QuestWindow::OnClosed() {
  if (Callback refused = std::exchange(onRefused, {})) refused();
}

}  // namespace game
