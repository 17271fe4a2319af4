#pragma once

#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

// Remembers one press, by a finger on one spot of the screen or by a key, and decides whether the
// next press there is ignored.
//
// After the press something else may lie there: a window that has opened, what was behind a closed
// window, or the next thing in the world. A player who presses again at once can't have noticed
// that, so the press is ignored. It counts again when the player has paused, or has pressed for the
// same new thing for a while. Pickups are never ignored: the player may take one after the other as
// fast as they can press.
class LastPress {
 public:
  // What a press was meant for.
  struct Aim {
    Ref<SceneObject> target;  // null for all pickups, so that they count as the same
    bool isInWorld = false;   // see IWorldButton

    bool IsPickup() const { return isInWorld && target.IsNone(); }
  };
  enum class By { Finger, Key };

  // All times are in seconds of real time in which the player could see the current state of the
  // game; see PressDebouncer.
  LastPress() = default;
  LastPress(const Aim& ownAim, By by, double time);

  // Whether the press was so long ago that it doesn't affect other presses any more.
  bool IsOver(double time) const { return time >= until; }
  // Whether the next press must be ignored if it would hit "now".
  bool Forbids(const Aim& now, double time) const;
  // Call this when the player has pressed again. Prolongs the time in which presses are ignored.
  void Prolong(const Aim& now, double time);

 private:
  Aim aim;
  double until = 0;  // until this time, presses on something else are ignored
  double pause = 0;  // each further press moves "until" to at least this much later
  // Another thing for which the player has pressed since this press, and the time of the first
  // press for that thing.
  Ref<SceneObject> newTarget;
  double newTargetSince = 0;
};

}  // namespace engine
