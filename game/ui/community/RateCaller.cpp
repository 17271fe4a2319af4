#include "game/ui/community/RateCaller.h"

#include <array>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/services/Services.h"
#include "engine/time/World.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/Chance.h"
#include "game/foundation/Dates.h"
#include "game/ui/community/Links.h"
#include "game/ui/community/RateWindows.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(RateCaller);

namespace {

constexpr const char* gameRatedKey = "GameRated";
constexpr const char* requestsKey = "RateRequests";
constexpr const char* lastRequestKey = "LastRateRequestedTime";

// The chance, in percent, to ask the player for a rating when the hero leaves a location. The first
// value is for players who have never refused, the second for those who have refused once, and so
// on.
constexpr std::array chances{10.0f, 3.0f, 1.0f, 0.35f, 0.1f};

// Opens the store's window for reviews. The store doesn't tell whether the player has written one.
engine::Task<> OpenReviewWindow(std::string page) {
  try {
    auto& reviews = *engine::World::Current().Get<engine::Services>().reviews;
    GlobalEvents::CallLog("requestFlowOperation");
    co_await reviews.Ask(page);
    GlobalEvents::CallLog("end");
  } catch (const std::exception& error) {
    GlobalEvents::CallLog(error.what());
  }
}

}  // namespace

void RateCaller::Describe(engine::Description<RateCaller>& d) {
  d.Needed("rateWindow", &RateCaller::rateWindow).Needed("links", &RateCaller::links);
}

void RateCaller::Start() {
  if (auto* places = LocationManager::Instance()) {
    places->BeforeLocationUnloaded.Add(this, &RateCaller::OnBeforeLocationUnloaded);
  }
}

bool RateCaller::IfTimeAllows() {
  constexpr std::int64_t pause = 3600;
  return HavePassed(pause, SaveSystem::LoadTime(lastRequestKey));
}

void RateCaller::OnBeforeLocationUnloaded() {
  constexpr int experienced = 30;
  const engine::KeyValueStore& settings = SaveSystem::Settings();
  const auto requests = static_cast<std::size_t>(std::max(settings.GetInt(requestsKey), 0));
  const Player* player = Player::Current();
  if (!links->Has(Link::Store) || requestedDuringSession || settings.GetInt(gameRatedKey) != 0 ||
      requests >= chances.size() || !player || player->Lvl() < experienced || !IfTimeAllows()) {
    return;
  }
  if (Chance(chances[requests])) rateWindow->Open(*this);
}

void RateCaller::RequestRefused() {
  engine::KeyValueStore& settings = SaveSystem::Settings();
  settings.SetInt(requestsKey, settings.GetInt(requestsKey) + 1);
  SaveSystem::SaveTime(CurrentTime(), lastRequestKey);
  requestedDuringSession = true;
}

void RateCaller::RequestAccepted() {
  OpenReviewWindow(links->StorePage());
  SaveSystem::Settings().SetInt(gameRatedKey, 1);
}

void RateCaller::Resset() {
  SaveSystem::Settings().SetInt(gameRatedKey, 0);
  SaveSystem::Settings().SetInt(requestsKey, 0);
  SaveSystem::SaveTime(0, lastRequestKey);
  requestedDuringSession = false;
}

}  // namespace game
