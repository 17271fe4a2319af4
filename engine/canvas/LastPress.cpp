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
// The same time after a key press in a window. Players who answer several questions with a key keep
// pressing until they notice that the last question is gone. Forbids uses this value, too: if the
// player has been pressing for the same new thing for this long, the press is meant and counts.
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
  // A press that hits nothing in the world doesn't prolong the time. The player may mean a thing to
  // which the hero is still running, or a window that the last press has opened. After a pickup,
  // such a press does prolong the time: the player may not have noticed yet that nothing is left.
  if (IsOver(time) || (!now.isInWorld && !aim.IsPickup())) return;
  until = std::max(until, time + pause);
  if (!now.isInWorld || newTarget == now.target) return;
  newTarget = now.target;
  newTargetSince = time;
}

}  // namespace engine
