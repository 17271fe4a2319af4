#include "game/core/services/RewardedAds.h"

#include <utility>

#include "engine/content/Describe.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(RewardedAds);

void RewardedAds::Wake() {
  Singleton::Wake();
  if (Instance() == this) LoadAd();
}

void RewardedAds::SetService(std::unique_ptr<engine::Advertising> newService) {
  service = std::move(newService);
  LoadAd();
}

void RewardedAds::LoadAd() {
  service->Load([this](bool loaded) {
    GlobalEvents::CallLog(loaded ? "Ad loaded" : "Error loading ad");
    if (!loaded) WaitForUnscaled(*this, retryAfter, [this] { LoadAd(); });
  });
}

void RewardedAds::WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName) {
  if (!AdIsReachable()) {
    if (onAdFailed) onAdFailed();
    return;
  }
  GlobalEvents::CallLog("Showing rewarded ad " + adName);
  service->Show([this, onAdWatched, onAdFailed](bool watched) {
    const Callback& callback = watched ? onAdWatched : onAdFailed;
    if (callback) callback();
    LoadAd();
  });
}

}  // namespace game
