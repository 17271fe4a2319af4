#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/device/services/Advertising.h"
#include "game/foundation/Singleton.h"

namespace game {

// Offers the player a bonus for watching a film. Keeps one loaded; when that fails, tries again
// after a while of real time.
class RewardedAds : public Singleton<RewardedAds> {
 public:
  using Callback = std::function<void()>;

  // Whether one can be offered now.
  bool AdIsReachable() const { return service->IsLoaded(); }
  // Calls one of the two: the film was watched to its end, or not. The name is for the log.
  void WatchAd(Callback onAdWatched, Callback onAdFailed, const std::string& adName);

  // The device's own service, in place of the local one.
  void SetService(std::unique_ptr<engine::Advertising> newService);

  static void Describe(engine::Description<RewardedAds>&) {}

 protected:
  void Wake() override;

 private:
  void LoadAd();

  static constexpr float retryAfter = 30;  // seconds

  std::unique_ptr<engine::Advertising> service = std::make_unique<engine::LocalAdvertising>();
};

}  // namespace game
