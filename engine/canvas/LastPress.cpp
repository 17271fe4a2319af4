#include "engine/canvas/LastPress.h"

#include <algorithm>

namespace engine {
namespace {

// For this many seconds after a press, a press on anything else is ignored. The time depends on how
// soon players notice what the first press has done. In a window they see the result at once
// (afterTap). In the world they look at the hero and notice it later (afterUse). It takes them
// longest to notice that nothing is left to pick up (afterPickup).
constexpr double afterTap = 0.3;
constexpr double afterUse = 0.4;
constexpr double afterPickup = 0.8;
// After a key press in a window, the time is longer: players who answer several questions with a
// key keep pressing until they notice that the last question is gone. Forbids also uses this value,
// for players who keep pressing for the same new thing: after this time, their press counts.
constexpr double aWhile = 1.2;

}  // namespace

LastPress::LastPress(const Aim& ownAim, By by, double time) : aim(ownAim) {
  if (aim.isInWorld) {
    until = time + (aim.IsPickup() ? afterPickup : afterUse);
    pause = afterUse;
  } else if (by == By::Key) {
    until = time + aWhile;
    pause = aWhile;
  } else {
    until = time + afterTap;
  }
}

bool LastPress::Forbids(const Aim& now, double time) const {
  if (IsOver(time) || now.target == aim.target || now.IsPickup()) return false;
  const bool insists = newTarget && newTarget == now.target && time >= newTargetSince + aWhile;
  return !insists;
}

void LastPress::Prolong(const Aim& now, double time) {
  // Only presses on things in the world prolong the time. A press on a window or on nothing
  // doesn't: the player may mean the window that the last press has opened, or a thing that the
  // hero hasn't reached yet. After a pickup, every press prolongs the time: the player may not have
  // noticed yet that nothing is left to pick up.
  if (IsOver(time) || (!now.isInWorld && !aim.IsPickup())) return;
  until = std::max(until, time + pause);
  if (!now.isInWorld || newTarget == now.target) return;
  newTarget = now.target;
  newTargetSince = time;
}

}  // namespace engine
