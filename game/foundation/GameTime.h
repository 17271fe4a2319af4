#pragma once

#include <memory>
#include <set>

#include "engine/content/Enum.h"
#include "engine/time/Clock.h"

namespace game {

// Marks a class, such as a window, whose objects pause the game.
class IPauseCaller {
 public:
  virtual ~IPauseCaller() = default;
};

// Pauses the game while at least one caller asks for it. Calling Pause twice with the same caller
// has the same effect as calling it once. No other code may set the scale of the game's clock.
class GameTime {
 public:
  static void Pause(const void* caller);
  static void Unpause(const void* caller);
  static void UnpauseAll();
  static bool IsPaused();
  // Stops the game's clock if the game is paused, otherwise lets it run. Call this after creating a
  // new clock, which doesn't know about the pause.
  static void UpdateTime();
};

inline void Pause(const IPauseCaller& caller) { GameTime::Pause(&caller); }
inline void Unpause(const IPauseCaller& caller) { GameTime::Unpause(&caller); }

// The clock by which something moves. Normal stands still while the game is paused, Unscaled goes
// on. Physics is for code that runs once in each physics step.
ENGINE_ENUM(TimeScale, int, Normal, Physics, Unscaled);

float GetDeltaTime(TimeScale scale);

}  // namespace game
