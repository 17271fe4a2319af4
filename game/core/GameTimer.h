#pragma once

#include <cstdint>
#include <string>

#include "game/foundation/Singleton.h"

namespace game {

// Counts how long the selected character has been played, in seconds over all runs of the game. Use
// it for everything that must not go on while the game is closed, such as the cooldowns of
// locations. Time in which the game is paused counts, too.
class GameTimer : public engine::Component, public SceneSingleton<GameTimer> {
 public:
  // 0 in scenes without a GameTimer, such as the menu.
  static std::int64_t CurrentTime();

  // Begins to count for the selected character.
  void Initialize();
  void Save();

  static void Describe(engine::Description<GameTimer>&) {}

 protected:
  void Update() override;
  void OnFocus(bool focused) override;
  void OnDestroy() override;

 private:
  static constexpr double autoSaveFrequency = 30;

  std::string saveKey;
  std::int64_t loadedTimeSeconds = 0;
  double countedTime = 0;
  double saveTimer = 0;
  bool initialized = false;
};

}  // namespace game
