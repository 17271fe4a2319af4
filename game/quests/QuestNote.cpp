/*
 * Keeps one player's quest log: loads it, moves quests from taken to finished, pays rewards and
 * saves. Of creates the component on first use, and Join then loads the finished quests, the taken
 * quests and the selection. Finishing a quest removes it from takenQuests and leaves a record with
 * its times in finishedQuestsData. CanBeAccepted and CanBeFinished stay silent, the Allows
 * functions add warnings, and the Try functions make the change after such a check. Changes inside
 * a quest come back through its events, which save the taken quests or are passed on as
 * ChangedEvent.
 */
#include "game/quests/QuestNote.h"

#include <algorithm>
#include <limits>

#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GameTimer.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/RealTime.h"
#include "game/core/SaveKey.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemMessages.h"
#include "game/items/containers/PlayerItems.h"
#include "game/loot/DropManager.h"
#include "game/quests/QuestFiles.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(QuestNote);

namespace {

const SaveKey takenKey("TakenQuestsData", SaveKey::Kind::ListFile);
const SaveKey olderFinishedKey("FinishedQuestIds", SaveKey::Kind::ListFile);
const SaveKey selectedKey("SelectedQuestId", SaveKey::Kind::Text);

std::string FinishedKey(const Player& owner) {
  return CharacterKey(owner.Id(), "FinishedQuestsData");
}

bool GoesByNetworkTime(const QuestAsset& asset) {
  return asset.Type() == QuestType::RepeatableRealtime;
}

}  // namespace

void FinishedQuestData::Describe(engine::Description<FinishedQuestData>& d) {
  d.Field("t", &FinishedQuestData::t).Field("rt", &FinishedQuestData::rt);
}

QuestNote& QuestNote::Of(Player& player) {
  if (auto* note = player.Object().Get<QuestNote>()) return *note;
  auto& added = player.Object().Add<QuestNote>();
  added.Join(player);
  return added;
}

void QuestNote::Join(Player& player) {
  owner = &player;
  player.AddKillHandler({this, &QuestNote::OnKill});
  LoadFinishedQuests();
  LoadTakenQuests();
  const std::string selected = SaveSystem::Settings().GetString(selectedKey.Of(player.Id()));
  auto found = std::ranges::find(takenQuests, selected, &Quest::Id);
  // The saved quest may have left the log; the first one then takes its place. The member is set
  // directly, which neither saves the selection nor raises an event.
  if (found == takenQuests.end()) found = takenQuests.begin();
  if (found != takenQuests.end()) selectedQuest = found->get();
}

void QuestNote::LoadTakenQuests() {
  for (const QuestData& data : LoadList<QuestData>(takenKey.Of(owner->Id()))) {
    const QuestAsset* asset = QuestFiles::TryGetQuestBase(data.Id);
    // Records without an asset are kept for SaveTakenQuests. A second record of a quest that is
    // already taken is dropped.
    if (!asset) keptRecords.push_back(data);
    if (!asset || IsTaken(*asset)) continue;
    auto quest = std::make_shared<Quest>(*asset);
    // TrySetQuestData fails if the quest now has more or fewer goals than when it was saved. Such a
    // quest is removed from the quest log.
    if (quest->TrySetQuestData(data)) Add(std::move(quest));
  }
  // Listen to NeedToBeSaved only after loading all quests. Some goals make progress as soon as
  // their quest is added, and saving at that moment would lose the quests that aren't loaded yet.
  for (const auto& quest : takenQuests) quest->NeedToBeSaved.Add(this, &QuestNote::SaveTakenQuests);
}

void QuestNote::LoadFinishedQuests() {
  finishedQuestsData = LoadDictionary<std::string, FinishedQuestData>(FinishedKey(*owner));
  if (!finishedQuestsData.empty()) return;
  for (const std::string& id : LoadList<std::string>(olderFinishedKey.Of(owner->Id()))) {
    // The older list holds no times, so both stay 0. The quest still counts as finished, because
    // IsFinished only looks for the id.
    finishedQuestsData.try_emplace(id);
  }
}

void QuestNote::SaveTakenQuests() {
  std::vector<QuestData> saved = keptRecords;
  for (const auto& quest : takenQuests) saved.push_back(quest->GetQuestData());
  SaveList(takenKey.Of(owner->Id()), saved);
}

void QuestNote::SaveFinishedQuests() const {
  SaveDictionary(FinishedKey(*owner), finishedQuestsData);
}

// Subscribes before Initialize, so that progress made there reaches the log's listeners. At that
// time the quest isn't in takenQuests yet. Callers connect NeedToBeSaved themselves afterwards.
void QuestNote::Add(std::shared_ptr<Quest> quest) {
  quest->ChangedEvent.Add(this, &QuestNote::PassOnChange);
  quest->Initialize(*owner);
  takenQuests.push_back(quest);
  QuestAdded(*quest);
}

// The quest must be in the log, because the result of the search is used without a check. The
// local shared pointer keeps the quest alive for the QuestRemoved listeners and the comparison
// below; after the return, it may be gone.
void QuestNote::Remove(Quest& quest) {
  quest.Terminate();
  auto found = std::ranges::find(takenQuests, &quest, &std::shared_ptr<Quest>::get);
  const std::shared_ptr<Quest> removed = *found;
  takenQuests.erase(found);
  QuestRemoved(quest);
  if (selectedQuest == &quest) {
    SetSelectedQuest(takenQuests.empty() ? nullptr : takenQuests.front().get());
  }
}

QuestState QuestNote::GetQuestState(const QuestAsset& asset) const {
  if (IsFinished(asset)) return QuestState::Finished;
  if (IsCompleted(asset)) return QuestState::Completed;
  return IsTaken(asset) ? QuestState::Taken : QuestState::NotTaken;
}

bool QuestNote::IsFinished(const QuestAsset& asset) const {
  return finishedQuestsData.contains(asset.Id());
}

bool QuestNote::IsCompleted(const QuestAsset& asset) const {
  const Quest* quest = FindQuest(asset);
  return quest && quest->IsCompleted();
}

Quest* QuestNote::FindQuest(const QuestAsset& asset) const {
  auto* found =
      TryFind(takenQuests, [&asset](const auto& quest) { return &quest->Asset() == &asset; });
  return found ? found->get() : nullptr;
}

Quest* QuestNote::FindQuestInProgress(const QuestAsset& asset) const {
  Quest* quest = FindQuest(asset);
  return quest && !quest->IsCompleted() ? quest : nullptr;
}

Goal* QuestNote::FindGoalInProgress(const QuestAsset& asset, const std::string& goalName) const {
  const Quest* quest = FindQuestInProgress(asset);
  return quest ? quest->FindGoalInProgress(goalName) : nullptr;
}

// Picks the clock by which the quest's cooldown runs. Returns 0 if there is no record, or if the
// record comes from the older list of ids.
std::int64_t QuestNote::GetFinishedTime(const QuestAsset& asset) const {
  const FinishedQuestData* data = TryGetValue(finishedQuestsData, asset.Id());
  if (!data) return 0;
  return GoesByNetworkTime(asset) ? data->rt : data->t;
}

std::int64_t QuestNote::GetRemainingCooldownTime(const QuestAsset& asset) const {
  if (!QuestTypeMethods::IsRepeatable(asset.Type())) return 0;
  std::int64_t now = GameTimer::CurrentTime();
  if (GoesByNetworkTime(asset)) {
    const auto networkTime = RealTime::CurrentTime();
    // The largest number makes InCooldown true, so such a quest can't be accepted until the time
    // is known.
    if (!networkTime) return std::numeric_limits<std::int64_t>::max();
    now = *networkTime;
  }
  // A damaged save file may contain a time in the future. Treat it as the present.
  std::int64_t passed = now - std::clamp<std::int64_t>(GetFinishedTime(asset), 0, now);
  // With a cooldown of 3600, a finish at 10,000 and now at 12,000, 2000 seconds have passed and
  // 1600 remain. A finish at 15,000 is clamped to 12,000, so the whole 3600 remain.
  return std::max<std::int64_t>(asset.Cooldown() - passed, 0);
}

std::set<const LocationAsset*> QuestNote::GetLocationBasesObjectives() const {
  std::set<const LocationAsset*> locations;
  for (const auto& quest : takenQuests) {
    if (quest->IsCompleted()) {
      locations.insert(quest->EndModule().LocationAsset().Get());
      continue;
    }
    for (const Goal& goal : quest->CurrentObjectives()) {
      if (goal.IsCompleted()) continue;
      for (const auto& location : goal.Asset().LocationAssets()) locations.insert(location.Get());
    }
  }
  return locations;
}

bool QuestNote::CanBeAccepted(const QuestAsset& asset) const {
  if (IsTaken(asset) || InCooldown(asset)) return false;
  // Quests that aren't repeatable have no cooldown, so their finished record is what blocks them.
  // A repeatable quest may have such a record, too, but for it only the cooldown counts.
  if (!QuestTypeMethods::IsRepeatable(asset.Type()) && IsFinished(asset)) return false;
  return asset.CanAccept(*owner);
}

bool QuestNote::AllowsAccepting(const QuestAsset& asset) const {
  if (!CanBeAccepted(asset)) return false;
  // Checked last, so that the warning about a full log appears only for a quest that could
  // otherwise be accepted. With 19 taken quests there is room for one more; with 20 there is none.
  if (takenQuests.size() < maxTakenQuests) return true;
  GlobalEvents::CallWarning(Replace(Localize("YouCannotAcceptMoreQuestsThan"), "{amount}",
                                    std::to_string(maxTakenQuests)),
                            engine::Color(1, 0.92156863f, 0.015686275f));
  return false;
}

bool QuestNote::TryAcceptQuest(const QuestAsset& asset) {
  if (!AllowsAccepting(asset)) return false;
  auto quest = std::make_shared<Quest>(asset);
  Add(quest);
  // Progress made inside Add caused no save, because this handler wasn't connected yet. The
  // explicit save below includes it.
  quest->NeedToBeSaved.Add(this, &QuestNote::SaveTakenQuests);
  SaveTakenQuests();
  SetSelectedQuest(quest.get());
  GlobalEvents::SendLogMessage({Format(Localize("QuestAccepted"), asset.Title()), {}});
  ChangedEvent();
  return true;
}

bool QuestNote::AllowsFinishing(const QuestAsset& asset) const {
  if (!CanBeFinished(asset)) return false;
  // TryFinishQuest relies on this check when it reads the network time without testing it.
  if (!GoesByNetworkTime(asset) || RealTime::CurrentTime()) return true;
  GlobalEvents::CallWarning(Localize("InternetConnectionRequired"));
  return false;
}

// Changes the finished quests, the rewards and the taken quests in one frame, so that they are
// saved together. If the game is killed, either everything is saved or nothing.
bool QuestNote::TryFinishQuest(const QuestAsset& asset) {
  Quest* quest = FindQuest(asset);
  if (!quest) engine::LogWarning("No taken quest with id " + asset.Id());
  if (!quest || !AllowsFinishing(asset)) return false;

  const std::int64_t networkTime = GoesByNetworkTime(asset) ? *RealTime::CurrentTime() : 0;
  // Overwrites the record of an earlier finish, so the cooldown of a repeatable quest starts
  // again.
  finishedQuestsData[asset.Id()] = {GameTimer::CurrentTime(), networkTime};
  PayRewards(quest->GetRewards());
  quest->Finish();
  // Remove comes before TakeBackThings, which treats the quests left in takenQuests as the others
  // that may still need the items. The pointer must not be used after this line.
  Remove(*quest);
  TakeBackThings(asset);
  SaveFinishedQuests();
  SaveTakenQuests();
  GlobalEvents::SendLogMessage({Format(Localize("QuestFinished"), asset.Title()), {}});
  ChangedEvent();
  return true;
}

void QuestNote::TakeBackThings(const QuestAsset& finished) {
  std::set<const ItemAsset*> things = finished.Things();
  for (const auto& other : takenQuests) {
    // If the finished quest has a letter and a key, and another taken quest needs the key, only
    // the letter is removed.
    for (const ItemAsset* wanted : other->Asset().Things()) things.erase(wanted);
  }
  PlayerItems& items = PlayerItems::Of(*owner);
  for (const ItemAsset* thing : things) {
    items.Inventory().RemoveAll(*thing);
    items.PersonalStorage().RemoveAll(*thing);
  }
}

void QuestNote::OnKill(Character& prey) {
  OwnerKilledSomeone(prey);
  DropItemsBeforeQuest(prey);
}

void QuestNote::DropItemsBeforeQuest(const Character& prey) const {
  const auto* manager = LocationManager::Instance();
  const Location* location = manager ? manager->CurrentLocation() : nullptr;
  if (!location) return;
  PlayerItems& items = PlayerItems::Of(*owner);
  for (const QuestAsset* quest : QuestFiles::Assets()) {
    if (quest->IsLegacy() || IsTaken(*quest) || IsFinished(*quest)) continue;
    for (const QuestStepAsset& step : quest->StepAssets()) {
      for (const auto& goal : step.goalAssets) {
        const ItemAsset* left = goal->DropBeforeQuest(prey, *location);
        // One copy in the bag or in the storage is enough to prevent another drop.
        if (!left || items.Inventory().GetOwnedAmount(*left) > 0) continue;
        if (items.PersonalStorage().GetOwnedAmount(*left) > 0) continue;
        DropManager::DropItem(*left, 1, prey.Object().Position());
      }
    }
  }
}

bool QuestNote::TryTakeOn(const QuestAsset& asset) {
  // The check comes before the actions, so that a refused quest gives no gifts. The actions come
  // before accepting, so that a failed action leaves the quest untaken.
  return AllowsAccepting(asset) && asset.StartModule().CallActions(*owner) && TryAcceptQuest(asset);
}

bool QuestNote::TryHandIn(const QuestAsset& asset) {
  // If an action of the end module fails, no reward is paid, and the quest stays in the log.
  return AllowsFinishing(asset) && asset.EndModule().CallActions(*owner) && TryFinishQuest(asset);
}

void QuestNote::PayRewards(const std::vector<ItemAssetInfo>& rewards) {
  // Create all items before the player gets the first one. Experience is a reward, too: it can
  // raise the player's level, and the amounts of other rewards may depend on the level.
  ItemContainer::Items items;
  std::vector<std::pair<LogMessage, std::shared_ptr<ItemInstance>>> told;
  for (const ItemAssetInfo& reward : rewards) {
    items.push_back(reward.GetItemInstance());
    told.emplace_back(ItemReceivedMessage(reward), reward.GetItemInstance());
  }
  PlayerItems::Of(*owner).Inventory().ForceAddItems(items);
  for (const auto& [message, item] : told) {
    GlobalEvents::SendLogMessage(message);
    GlobalEvents::CallItemPickedUp(*item, Object().Position());
  }
}

void QuestNote::AbandonQuest(Quest& quest) {
  // Unlike finishing, this leaves no finished record and pays nothing. The quest may be destroyed
  // inside Remove.
  Remove(quest);
  SaveTakenQuests();
  ChangedEvent();
}

void QuestNote::RemoveFinishedQuests(const std::vector<const QuestAsset*>& assets) {
  std::size_t removed = 0;
  // For each id, erase returns 1 or 0, so nothing is saved or announced if none of the quests had
  // a record.
  for (const QuestAsset* asset : assets) removed += finishedQuestsData.erase(asset->Id());
  if (removed == 0) return;
  SaveFinishedQuests();
  ChangedEvent();
}

int QuestNote::SelectedQuestIndex() const {
  auto found = std::ranges::find(takenQuests, selectedQuest.Get(), &std::shared_ptr<Quest>::get);
  return found == takenQuests.end() ? -1 : static_cast<int>(found - takenQuests.begin());
}

void QuestNote::SetSelectedQuest(int index) {
  if (const auto* quest = TryGetAt(takenQuests, index)) SetSelectedQuest(quest->get());
}

void QuestNote::SetSelectedQuest(Quest* quest) {
  if (quest == selectedQuest.Get()) return;
  selectedQuest = quest;
  SaveSystem::Settings().SetString(selectedKey.Of(owner->Id()), quest ? quest->Id() : "");
  SelectedQuestChangedEvent();
}

}  // namespace game
