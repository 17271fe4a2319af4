#pragma once

#include <string>

#include "game/foundation/Class.h"
#include "game/foundation/Singleton.h"

namespace game {

// Counts a few moments of the game by their names, where the player's device does that.
class AnalyticsService : public Singleton<AnalyticsService> {
 public:
  // Whatever goes wrong there, nobody here notices.
  static void TryLogEvent(const std::string& name);

  void FirstCharCreated(const std::string& name, Class characterClass);
  // Tells every tenth level.
  static void LvlUp(int level);
  void WatchedAd();

  static void Describe(engine::Description<AnalyticsService>& d);

 protected:
  void Awake() override;
};

}  // namespace game
