#include "engine/canvas/LastPress.h"

#include <algorithm>

namespace engine {
namespace {

// For so many seconds after a press, a press on something new is ignored. It depends on what was
// pressed: afterTap is for windows, where players see the result at once. In the world they look at
// the hero and notice it later (afterUse). Latest of all they notice that nothing is left to pick
// up (afterPickup).
constexpr double afterTap = 0.3;
constexpr double afterUse = 0.4;
constexpr double afterPickup = 0.8;
// The same for a key that was pressed in a window. Players who answer several questions with a key
// press on until they have read that there are no more. Also the time after which pressing for the
// same new thing counts as meant.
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
  // Don't prolong the time if the press hits nothing in the world, unless the last press took a
  // pickup. The player may already be pressing for a thing that the hero runs to, or in a window
  // that the last press has opened.
  if (IsOver(time) || (!now.isInWorld && !aim.IsPickup())) return;
  until = std::max(until, time + pause);
  if (!now.isInWorld || newTarget == now.target) return;
  newTarget = now.target;
  newTargetSince = time;
}

}  // namespace engine
