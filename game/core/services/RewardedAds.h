#pragma once

#include <functional>
#include <string>

#include "engine/object/Event.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace game {

// Offers the player a bonus for watching a film. Keeps one loaded; when that fails, tries again
// after a while of real time.
class RewardedAds : public Singleton<RewardedAds> {
 public:
  using Callback = std::function<void()>;

  // Whether one can be offered now.
  bool AdIsReachable() const;
  // Calls one of the two: the film was watched to its end, or not. The name is for statistics.
  void WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName);

  // The player's decision whether films may be asked for at all, where he can look at it again.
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
