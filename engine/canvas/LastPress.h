#pragma once

#include "engine/object/Ref.h"

namespace engine {

class SceneObject;

// Remembers one press: by a finger on one spot of the screen, or by a key. Decides whether the next
// press on the same spot, or of the same key, is ignored.
//
// The first press may have changed what the next one would hit: a window has opened or closed, or
// the hero has reached the next thing in the world. A player who presses again at once can't have
// noticed the change, so this press is ignored. Presses count again when the player has paused, or
// has kept pressing for the same new thing for a while. Presses on pickups are never ignored: the
// player may take one after the other as fast as they can press.
class LastPress {
 public:
  // What the player meant to press: an element of the interface, or a thing in the world.
  struct Aim {
    Ref<SceneObject> target;  // null for every pickup, so that all pickups count as the same thing
    bool isInWorld = false;   // whether it counts as a thing in the world (see IWorldButton)

    bool IsPickup() const { return isInWorld && target.IsNone(); }
  };
  enum class By { Finger, Key };

  // All times are in seconds of real time. They don't include time in which the player couldn't see
  // the current state of the game; see PressDebouncer.
  LastPress() = default;
  LastPress(const Aim& ownAim, By by, double time);

  // Whether the press was so long ago that it doesn't affect other presses any more.
  bool IsOver(double time) const { return time >= until; }
  // Whether a press at this time must be ignored if it would hit now.target.
  bool Forbids(const Aim& now, double time) const;
  // Call this when the player has pressed again. Prolongs the time in which presses are ignored.
  void Prolong(const Aim& now, double time);

 private:
  Aim aim;
  double until = 0;  // until this time, presses on something else are ignored
  // When another press prolongs the time, "until" becomes at least the time of that press plus this
  // many seconds.
  double pause = 0;
  // If the player has meanwhile pressed another thing in the world: that thing, and the time of the
  // first press on it.
  Ref<SceneObject> newTarget;
  double newTargetSince = 0;
};

}  // namespace engine
