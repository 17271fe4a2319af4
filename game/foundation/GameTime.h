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
  // Stops the game's clock or lets it run, depending on IsPaused. Call this when a new clock has
  // been created.
  static void UpdateTime();
};

inline void Pause(const IPauseCaller& caller) { GameTime::Pause(&caller); }
inline void Unpause(const IPauseCaller& caller) { GameTime::Unpause(&caller); }

// The clock by which something moves.
ENGINE_ENUM(TimeScale, int, Normal, Physics, Unscaled);

float GetDeltaTime(TimeScale scale);

}  // namespace game
