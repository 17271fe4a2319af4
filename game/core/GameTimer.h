#pragma once

#include <cstdint>
#include <string>

#include "game/foundation/Singleton.h"

namespace game {

// How long the current character has been played, in whole seconds over all runs of the game: the
// clock of all that must not go on while nobody plays. A paused game counts.
class GameTimer : public engine::Component, public SceneSingleton<GameTimer> {
 public:
  // 0 outside the game's scene.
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
