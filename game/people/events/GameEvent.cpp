/*
 * Keeps the player's progress in one seasonal event and hands out its rewards. The constructor
 * restores the state from EventData, and GetData turns it back into that form. Picked up items
 * reach AddProgress through OnItemPickedUp, and TryClaimReward pays out what IsWaiting allows.
 * Both paths change the state first and then raise an event, because listeners save and display
 * what they read from this object.
 */
#include "game/people/events/GameEvent.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"
#include "game/people/events/EventAsset.h"
#include "game/presentation/texts/FloatingText.h"

namespace game {

namespace {

std::vector<std::shared_ptr<Item>> MakeItems(const std::vector<ItemAssetInfo>& infos) {
  std::vector<std::shared_ptr<Item>> items;
  for (const ItemAssetInfo& info : infos) items.push_back(info.GetItemInstance());
  return items;
}

}  // namespace

void EventData::Describe(engine::Description<EventData>& d) {
  d.Field("p", &EventData::p).Field("rrids", &EventData::rrids).Field("y", &EventData::y);
}

GameEvent::GameEvent(const EventAsset& definition, const EventData& data) : asset(definition) {
  // Data saved with y = 2026 don't count for an event that starts in 2027: the progress begins at
  // 0 and all rewards are unclaimed.
  const bool isOfThisTime = data.y >= asset.start.year;
  if (isOfThisTime) progress = data.p;
  for (const EventRewardAsset& reward : asset.rewards) {
    // EventReward holds a reference into asset.rewards, so the asset must outlive this object and
    // its list must not change.
    rewards.push_back({reward, isOfThisTime && Contains(data.rrids, reward.id)});
  }
}

// Starts at 0, so the result is never negative and is always a valid upper limit for the clamp in
// AddProgress.
int GameEvent::MaxProgress() const {
  int highest = 0;
  for (const EventReward& each : rewards) highest = std::max(highest, each.asset.requiredProgress);
  return highest;
}

EventData GameEvent::GetData() const {
  // Stores the year of the start, not the current one. An event from December 2026 to January 2027
  // keeps its progress after New Year.
  EventData data{.p = progress, .y = asset.start.year};
  for (const EventReward& each : rewards) {
    if (each.received) data.rrids.push_back(each.asset.id);
  }
  return data;
}

bool GameEvent::IsWaiting(const EventReward& reward) const {
  return !reward.received && progress >= reward.asset.requiredProgress;
}

// Stops at the highest requirement: with a maximum of 60, a progress of 55 plus 10 gives 60.
// Amounts of zero or less change nothing and raise no event.
void GameEvent::AddProgress(int amount) {
  if (amount <= 0) return;
  // Calculate with 64 bits: a damaged save file can contain any progress, so the sum may exceed the
  // range of int.
  progress =
      static_cast<int>(std::clamp<std::int64_t>(std::int64_t{progress} + amount, 0, MaxProgress()));
  ProgressChangedEvent();
}

void GameEvent::OnItemPickedUp(const Item& item, engine::Vector2 position) {
  auto* instance = dynamic_cast<const ItemInstance*>(&item);
  // Compares the addresses of the assets, so only the very asset named by the event counts.
  if (!instance || &instance->ItemAsset() != asset.progressItemAsset.Get()) return;
  AddProgress(instance->Amount());
  PopupTextPooler::SpawnFloatingMeshText(
      Format("{0} {1} +{2}", Localize(asset.name), Localize("Progress", LetterCase::Lower),
             instance->Amount()),
      {1, 0.97f, 0.58f}, position);
}

void GameEvent::TryClaimReward(int index, Player& player) {
  EventReward* reward = TryGetAt(rewards, index);
  // Checks again whatever the button showed, so a second click on a claimed reward gives nothing.
  if (!reward || !IsWaiting(*reward)) return;
  auto infos = reward->asset.GetItemBasesInfo(player.Class());
  PlayerItems::Of(player).Inventory().ForceAddItems(MakeItems(infos));
  // Must be set before the event is raised, since GameEventHandler saves in response and GetData
  // writes only received rewards.
  reward->received = true;
  RewardReceivedEvent();
  GlobalEvents::CallItemsReceived(MakeItems(infos), false);
}

}  // namespace game
