/*
 * Turns moments of the game into event names and sends them all through TryLogEvent, which drops
 * an event if there is no service or the service throws. New characters arrive through an event
 * that Awake subscribes to, the other moments through direct calls. The count of watched ads is
 * kept in the settings.
 */
#include "game/core/services/AnalyticsService.h"

#include <algorithm>
#include <array>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/time/World.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/SaveSystem.h"

namespace game {

ENGINE_CLASS(AnalyticsService);

void AnalyticsService::Describe(engine::Description<AnalyticsService>& d) {
  d.Method("WatchedAd", &AnalyticsService::WatchedAd);
}

void AnalyticsService::Awake() {
  Singleton::Awake();
  // Only the current instance subscribes. A second one would report each first character again.
  if (Instance() != this) return;
  CharacterDatabase::FirstCharacterCreatedEvent.Add(this, &AnalyticsService::FirstCharCreated);
  TryLogEvent("Entered");
}

void AnalyticsService::TryLogEvent(const std::string& name) {
  auto* services = engine::World::Current().Find<engine::Services>();
  if (!services) return;
  try {
    services->analytics->LogEvent(name);
  } catch (const std::exception&) {
    // Ignore the error: the player loses nothing if an event isn't counted.
  }
}

void AnalyticsService::FirstCharCreated(const std::string& /*name*/, Class characterClass) {
  TryLogEvent(std::string(engine::NameOf(characterClass)) + "_First_Char");
}

void AnalyticsService::LvlUp(int level) {
  if (level % 10 != 0) return;
  const std::string event = "Got_Lvl_" + std::to_string(level);
  TryLogEvent(event);
  TryLogEvent(CharacterDatabase::CurrentCharClass() + "_" + event);
}

void AnalyticsService::WatchedAd() {
  constexpr const char* key = "AdsWatched";
  constexpr std::array reported{5, 10, 25, 50, 100, 200};
  const int count = SaveSystem::Settings().GetInt(key) + 1;
  SaveSystem::Settings().SetInt(key, count);
  // The count grows by one, so each listed number is met once: 5 sends "AdsWatched_5", 6 sends
  // nothing.
  if (std::ranges::count(reported, count)) TryLogEvent("AdsWatched_" + std::to_string(count));
}

}  // namespace game
