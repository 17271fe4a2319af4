#pragma once

#include <string>

#include "game/foundation/Class.h"
#include "game/foundation/Singleton.h"

namespace game {

// Reports a few moments of the game to the analytics service, if the device has one.
class AnalyticsService : public Singleton<AnalyticsService> {
 public:
  // Ignores all errors of the service.
  static void TryLogEvent(const std::string& name);

  void FirstCharCreated(const std::string& name, Class characterClass);
  // Reports every tenth level.
  static void LvlUp(int level);
  void WatchedAd();

  static void Describe(engine::Description<AnalyticsService>& d);

 protected:
  void Awake() override;
};

}  // namespace game
