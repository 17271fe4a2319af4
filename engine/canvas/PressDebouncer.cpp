#include "engine/canvas/PressDebouncer.h"

#include <algorithm>

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/PointerTargets.h"
#include "engine/canvas/WorldButton.h"

namespace engine {
namespace {

// Two taps count as taps on the same spot if they are closer together than this. It is a fraction
// of the screen's height, about half a thumb.
constexpr float sameSpot = 0.06f;

}  // namespace

PressDebouncer::Aim PressDebouncer::AimAt(SceneObject* element) {
  const auto* worldButton = element ? element->Get<IWorldButton>() : nullptr;
  if (worldButton) return {worldButton->WorldTarget(), true};
  return {element, false};
}

PressDebouncer::Aim PressDebouncer::AimAt(const Hotkey* keys) {
  if (!keys) return {};
  Aim aim = AimAt(&keys->Object());
  aim.isInWorld |= keys->isPatient;
  return aim;
}

bool PressDebouncer::IsAt(const Tap& tap, Vector2 spot) const {
  return Distance(spot, tap.spot) < sameSpot * canvases.ScreenSize().y;
}

PressDebouncer::Aim PressDebouncer::AimOf(const Tap& tap) const {
  return AimAt(NearestClickable(canvases.Hit(tap.spot)));
}

// For each earlier tap near this spot, checks whether another tap on exactly the earlier point
// would now hit something new. What lies under the new tap doesn't matter: it may be a neighbouring
// button that was there all the time, and a quick tap on that button must count.
bool PressDebouncer::Forbid(Vector2 spot) const {
  return std::ranges::any_of(taps, [&](const Tap& tap) {
    return IsAt(tap, spot) && tap.press.Forbids(AimOf(tap), lightTime);
  });
}

// Ignores a key only if it would press something in the world (see IWorldButton). Windows always
// react to keys.
bool PressDebouncer::Forbid(Key key, const Aim& now) const {
  return key == lastKey && now.isInWorld && lastKeyPress.Forbids(now, lightTime);
}

void PressDebouncer::Prolong(Vector2 spot) {
  for (Tap& tap : taps) {
    if (IsAt(tap, spot)) tap.press.Prolong(AimOf(tap), lightTime);
  }
}

void PressDebouncer::Prolong(Key key, const Aim& now) {
  if (key == lastKey) lastKeyPress.Prolong(now, lightTime);
}

void PressDebouncer::Add(Vector2 spot, const Aim& aim) {
  std::erase_if(taps, [this](const Tap& each) { return each.press.IsOver(lightTime); });
  taps.push_back({spot, {aim, LastPress::By::Finger, lightTime}});
}

void PressDebouncer::Add(Key key, const Aim& aim) {
  lastKey = key;
  lastKeyPress = {aim, LastPress::By::Key, lightTime};
}

void PressDebouncer::EndFrame(double realSeconds) {
  // A long frame can have two reasons. While a location loads, several frames in a row may hang,
  // and the player sees nothing new. On a slow device all frames are long, but each shows something
  // new. usualFrame is the longest time that counts for one frame. It grows so slowly that it
  // adapts to a slow device, but hardly to a few frames that hang.
  constexpr double growth = 1.2;
  usualFrame = std::clamp(realSeconds, longFrame, usualFrame * growth);
  const double seen = std::min(realSeconds, usualFrame);
  seenTime += seen;
  if (!isDark) lightTime += seen;
}

}  // namespace engine
