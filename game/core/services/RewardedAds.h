#pragma once

#include <functional>
#include <string>

#include "engine/object/Event.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace game {

// Shows ads for which the player gets a bonus. Always keeps one ad loaded. If loading fails, it
// tries again after some time.
class RewardedAds : public Singleton<RewardedAds> {
 public:
  using Callback = std::function<void()>;

  // Whether an ad is loaded and can be shown.
  bool AdIsReachable() const;
  // Calls onAdWatched if the player has watched the ad to its end, otherwise onAdFailed. adName is
  // for analytics.
  void WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName);

  // Whether the player can change the consent to ads on this device. TryLoadConsentForm shows the
  // form for it.
  static bool IsConsentFormAvailable();
  void TryLoadConsentForm();
  static void ResetConsent();
  engine::Event<> ConsentInfoUpdatedEvent;

  static void Describe(engine::Description<RewardedAds>&) {}

 protected:
  void Awake() override;

 private:
  engine::Routine Initialize();
  engine::Routine ShowConsentForm();
  engine::Routine LoadAd();
  engine::Routine ShowAd(Callback onAdWatched, Callback onAdFailed, std::string adName);

  static constexpr double retryAfter = 30;  // seconds
};

}  // namespace game
