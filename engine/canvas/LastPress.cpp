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
// This time (in seconds) has two uses:
// - After a key press in a window, a press on anything else is ignored for this long. Players who
//   answer several questions with a key keep pressing until they notice that the last one is gone.
// - A player who keeps pressing the same new thing for this long means it. So Forbids lets the
//   press count.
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
  // Usually only a press on a thing in the world prolongs the time in which presses are ignored. A
  // press on a window may be meant for that window, and a press on nothing may be meant for a thing
  // that the hero hasn't reached yet. After a pickup, every press prolongs the time: the player may
  // not have noticed yet that nothing is left to pick up.
  if (IsOver(time) || (!now.isInWorld && !aim.IsPickup())) return;
  until = std::max(until, time + pause);
  if (!now.isInWorld || newTarget == now.target) return;
  newTarget = now.target;
  newTargetSince = time;
}

}  // namespace engine
