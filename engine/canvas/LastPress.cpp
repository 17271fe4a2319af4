#include "engine/canvas/LastPress.h"

#include <algorithm>

namespace engine {
namespace {

// In a window one sees at once what came of a tap. In the world one looks at the hero, and notices
// later still that there is nothing more to take.
constexpr double afterTap = 0.3;
constexpr double afterUse = 0.4;
constexpr double afterGift = 0.8;
// Keys don't aim: who answers with one goes on until he has read that there is no more to answer.
// And whoever presses one thing for so long does mean it.
constexpr double aWhile = 1.2;

}  // namespace

LastPress::LastPress(const Aim& ownAim, By by, double time) : aim(ownAim) {
  if (aim.isInWorld) {
    until = time + (aim.IsPickup() ? afterGift : afterUse);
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
  const bool insists = wish && wish == now.target && time >= wishedSince + aWhile;
  return !insists;
}

void LastPress::GoOn(const Aim& now, double time) {
  // Where nothing is left to use, he may press on for what he runs to, or in what he has opened.
  if (IsOver(time) || (!now.isInWorld && !aim.IsPickup())) return;
  until = std::max(until, time + pause);
  if (!now.isInWorld || wish == now.target) return;
  wish = now.target;
  wishedSince = time;
}

}  // namespace engine
