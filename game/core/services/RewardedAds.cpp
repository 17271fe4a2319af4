/*
 * Runs consent, loading and showing as routines: each starts a request to the advertising service,
 * yields its task and then reads the result. Consent leads to loading if ads are allowed, and a
 * shown ad leads to loading the next one. Failed requests surface as exceptions from Result, which
 * are caught here and written to the log.
 */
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

bool Logged(const std::string& what, bool isTrue) {
  GlobalEvents::CallLog(what + ": " + (isTrue ? "True" : "False"));
  return isTrue;
}

}  // namespace

void RewardedAds::Awake() {
  Singleton::Awake();
  // A second instance must not ask for consent and load ads again.
  if (Instance() == this) StartRoutine(Initialize());
}

bool RewardedAds::AdIsReachable() const { return Service().IsLoaded(); }

engine::Routine RewardedAds::Initialize() {
  engine::Task<bool> consent = Service().AskConsent();
  co_yield consent;
  bool isAllowed = false;
  try {
    isAllowed = consent.Result();
    ConsentInfoUpdatedEvent();
  } catch (const std::exception& error) {
    GlobalEvents::CallLog(std::string("OnConsentInfoUpdated ") + error.what());
    // After a failed request the service's own answer decides, so an error here doesn't rule out
    // ads by itself.
    isAllowed = Service().IsAllowed();
  }
  if (Logged("CanRequestAds", isAllowed)) co_yield LoadAd();
}

bool RewardedAds::IsConsentFormAvailable() {
  return Logged("IsConsentFormAvailable", Service().HasConsentForm());
}

void RewardedAds::TryLoadConsentForm() { StartRoutine(ShowConsentForm()); }

void RewardedAds::ResetConsent() {
  Service().ResetConsent();
  GlobalEvents::CallLog("Consent information reset");
}

engine::Routine RewardedAds::ShowConsentForm() {
  GlobalEvents::CallLog("LoadConsentForm Entered");
  IsConsentFormAvailable();  // only to write the result to the log
  engine::Task<bool> consent = Service().ShowConsentForm();
  co_yield consent;
  GlobalEvents::CallLog("form.ShowDismidded");
  bool isAllowed = false;
  try {
    isAllowed = consent.Result();
  } catch (const std::exception& error) {
    GlobalEvents::CallLog(std::string("form.Show ") + error.what());
    isAllowed = Service().IsAllowed();
  }
  // An ad that is already loaded stays, so changing the consent doesn't request another one.
  if (Logged("CanRequestAds", isAllowed) && !AdIsReachable()) co_yield LoadAd();
}

// Ends only when an ad is loaded. A false result and an exception both count as failures and lead
// to another attempt after retryAfter seconds, without a limit on attempts. Only an exception adds
// a reason to the log.
engine::Routine RewardedAds::LoadAd() {
  while (true) {
    GlobalEvents::CallLog("LoadAd");
    engine::Task<bool> load = Service().Load();
    GlobalEvents::CallLog("Ad requested");
    co_yield load;
    GlobalEvents::CallLog("RewardedAdLoadCallback Entered");
    std::string reason;
    try {
      if (load.Result()) break;
    } catch (const std::exception& error) {
      reason = std::string(": ") + error.what();
    }
    GlobalEvents::CallLog("Error loading ad" + reason);
    co_yield engine::RealSeconds{retryAfter};
  }
  GlobalEvents::CallLog("Ad loaded");
}

void RewardedAds::WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName) {
  if (AdIsReachable()) {
    StartRoutine(ShowAd(std::move(onAdWatched), std::move(onAdFailed), adName));
  } else if (onAdFailed) {
    // Without a loaded ad, onAdFailed runs before WatchAd returns, not later from a routine.
    onAdFailed();
  }
}

// The parameters are taken by value because the routine goes on after WatchAd has returned, when
// references to its arguments could be dangling.
engine::Routine RewardedAds::ShowAd(Callback onAdWatched, Callback onAdFailed, std::string adName) {
  GlobalEvents::CallLog("Showing rewarded ad");
  engine::Task<bool> film = Service().Show();
  co_yield film;
  bool wasWatched = false;
  try {
    wasWatched = film.Result();
  } catch (const std::exception& error) {
    GlobalEvents::CallLog(std::string("Error showing ad: ") + error.what());
  }
  if (wasWatched) AnalyticsService::TryLogEvent("AdWatched_" + adName);
  // An exception leaves wasWatched false, so it ends in onAdFailed like an ad that was closed
  // early. Either callback may be empty.
  const Callback& callback = wasWatched ? onAdWatched : onAdFailed;
  if (callback) callback();
  GlobalEvents::CallLog("RewardedAdClosedCallback");
  co_yield LoadAd();
}

}  // namespace game
