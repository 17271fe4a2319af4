/*
 * Finds out which seasonal events are running and keeps the player's progress in them saved.
 * Initialize sets the save key and then calls CreateActiveEvents, at once or when the network time
 * arrives. Picked up items go to each active GameEvent, whose own events return to OnProgress,
 * which saves and then raises Changed for the views.
 */
#include "game/people/events/GameEventHandler.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/RealTime.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/people/events/EventAsset.h"
#include "game/people/events/GameEvent.h"

namespace game {

ENGINE_CLASS(GameEventHandler);
ENGINE_CLASS(EventChecker);

void GameEventHandler::Describe(engine::Description<GameEventHandler>& d) {
  d.Needed("events", &GameEventHandler::events);
}

bool GameEventHandler::IsActive(const EventAsset& event) {
  return Instance() && Instance()->IsEventActive(event);
}

void GameEventHandler::Initialize(Player& player) {
  // A filled saveKey marks a handler that is already set up. A second run could append the same
  // events to activeEvents again.
  if (!saveKey.empty()) return;
  BecomeInstance();
  // CreateActiveEvents loads with this key, so it must be set before the time is asked for.
  saveKey = CharacterKey(player.Id(), "Events");
  GlobalEvents::ItemPickedUpEvent.Add(this, &GameEventHandler::OnItemPickedUp);
  if (auto now = RealTime::CurrentTime()) {
    CreateActiveEvents(*now);
  } else {
    RealTime::TimeReceived.Add(this, &GameEventHandler::CreateActiveEvents);
  }
}

void GameEventHandler::CreateActiveEvents(std::int64_t networkTime) {
  auto saved = LoadDictionary<std::string, EventData>(saveKey);
  for (const auto& event : events) {
    const bool isActive = event->IsActiveAt(networkTime);
    engine::LogInfo(event->name + (isActive ? ": True" : ": False"));
    if (!isActive) continue;
    // For an event without saved data, the brackets create a default EventData, so it starts with
    // no progress.
    auto& active = activeEvents.emplace_back(std::make_unique<GameEvent>(*event, saved[event->id]));
    active->RewardReceivedEvent.Add(this, &GameEventHandler::OnProgress);
    active->ProgressChangedEvent.Add(this, &GameEventHandler::OnProgress);
    EventStatusChanged(*event, true);
  }
  // Raised even if no event is active, and only after the list is complete.
  Changed();
}

bool GameEventHandler::IsEventActive(const EventAsset& event) const {
  return TryFind(activeEvents, [&](const auto& each) { return each->Asset().id == event.id; });
}

bool GameEventHandler::IsRewardWaiting() const {
  return std::ranges::any_of(activeEvents, [](const auto& event) {
    return std::ranges::any_of(event->Rewards(),
                               [&](const auto& reward) { return event->IsWaiting(reward); });
  });
}

void GameEventHandler::OnItemPickedUp(Item& item, engine::Vector2 position) {
  for (const auto& event : activeEvents) event->OnItemPickedUp(item, position);
}

void GameEventHandler::OnProgress() {
  SaveActiveEvents();
  Changed();
}

void GameEventHandler::SaveActiveEvents() {
  std::map<std::string, EventData> data;
  // Uses the id as the key, the same one by which CreateActiveEvents looks up the data.
  for (const auto& event : activeEvents) data[event->Asset().id] = event->GetData();
  SaveDictionary(saveKey, data);
}

void EventChecker::Describe(engine::Description<EventChecker>& d) {
  d.Needed("gameEvent", &EventChecker::gameEvent)
      .Field("activeCallback", &EventChecker::activeCallback)
      .Field("inactiveCallback", &EventChecker::inactiveCallback)
      .Method("Check", &EventChecker::Check);
}

// Asks once and doesn't follow later changes. A check before the network time is known raises
// inactiveCallback.
void EventChecker::Check() {
  (GameEventHandler::IsActive(*gameEvent) ? activeCallback : inactiveCallback)();
}

}  // namespace game
