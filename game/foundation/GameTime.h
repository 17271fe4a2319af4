#pragma once

#include <memory>
#include <set>

#include "engine/content/Enum.h"
#include "engine/time/Clock.h"

namespace game {

// Marks a window or other object that pauses the game while it is open.
class IPauseCaller {
 public:
  virtual ~IPauseCaller() = default;
};

// Who has stopped the game. It runs only while nobody has; each caller counts once. Nothing else
// sets the clock's scale.
class GameTime {
 public:
  static void Pause(const void* caller);
  static void Unpause(const void* caller);
  static void UnpauseAll();
  static bool IsPaused();
  // Applies the rule to the clock; for a clock that has just been made.
  static void UpdateTime();
};

inline void Pause(const IPauseCaller& caller) { GameTime::Pause(&caller); }
inline void Unpause(const IPauseCaller& caller) { GameTime::Unpause(&caller); }

// By which clock something moves.
ENGINE_ENUM(TimeScale, int, Normal, Physics, Unscaled);

float GetDeltaTime(TimeScale scale);

}  // namespace game
