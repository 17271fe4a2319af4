#include "game/core/services/RewardedAds.h"

#include "engine/content/Describe.h"
#include "engine/device/services/Services.h"
#include "engine/time/Routines.h"
#include "engine/time/World.h"
#include "game/core/GlobalEvents.h"
#include "game/core/services/AnalyticsService.h"

namespace game {

ENGINE_CLASS(RewardedAds);

namespace {

engine::Advertising& Service() {
  return *engine::World::Current().Get<engine::Services>().advertising;
}

}  // namespace

void RewardedAds::Wake() {
  Singleton::Wake();
  if (Instance() == this) StartRoutine(Initialize());
}

bool RewardedAds::AdIsReachable() const { return Service().IsLoaded(); }

engine::Routine RewardedAds::Initialize() {
  engine::Task<bool> consent = Service().AskConsent();
  co_yield consent;
  ConsentInfoUpdatedEvent();
  if (consent.Result()) co_yield LoadAd();
}

bool RewardedAds::IsConsentFormAvailable() { return Service().HasConsentForm(); }

void RewardedAds::TryLoadConsentForm() { StartRoutine(ShowConsentForm()); }

engine::Routine RewardedAds::ShowConsentForm() {
  engine::Task<bool> consent = Service().ShowConsentForm();
  co_yield consent;
  if (consent.Result() && !AdIsReachable()) co_yield LoadAd();
}

engine::Routine RewardedAds::LoadAd() {
  while (true) {
    engine::Task<bool> load = Service().Load();
    co_yield load;
    GlobalEvents::CallLog(load.Result() ? "Ad loaded" : "Error loading ad");
    if (load.Result()) co_return;
    co_yield engine::RealSeconds{retryAfter};
  }
}

void RewardedAds::WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName) {
  if (AdIsReachable()) {
    StartRoutine(ShowAd(std::move(onAdWatched), std::move(onAdFailed), adName));
  } else if (onAdFailed) {
    onAdFailed();
  }
}

engine::Routine RewardedAds::ShowAd(Callback onAdWatched, Callback onAdFailed, std::string adName) {
  GlobalEvents::CallLog("Showing rewarded ad");
  engine::Task<bool> film = Service().Show();
  co_yield film;
  if (film.Result()) {
    AnalyticsService::TryLogEvent("AdWatched_" + adName);
  }
  const Callback& callback = film.Result() ? onAdWatched : onAdFailed;
  if (callback) callback();
  co_yield LoadAd();
}

}  // namespace game
