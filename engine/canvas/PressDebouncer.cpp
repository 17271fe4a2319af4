#include "engine/canvas/PressDebouncer.h"

#include <algorithm>

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/PointerTargets.h"
#include "engine/canvas/WorldButton.h"

namespace engine {
namespace {

// How near a second tap comes to the first, in parts of the screen's height: half a thumb.
constexpr float sameSpot = 0.06f;

}  // namespace

PressDebouncer::Aim PressDebouncer::AimAt(SceneObject* element) {
  const auto* standIn = element ? element->Get<IWorldButton>() : nullptr;
  if (standIn) return {standIn->WorldTarget(), true};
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

// Fingers may be as near on two neighbours, so what counts is whether the first one's is still
// there.
bool PressDebouncer::Forbid(Vector2 spot) const {
  return std::ranges::any_of(taps, [&](const Tap& tap) {
    return IsAt(tap, spot) && tap.press.Forbids(AimOf(tap), lightTime);
  });
}

// Windows hear keys at once.
bool PressDebouncer::Forbid(Key key, const Aim& now) const {
  return key == lastKey && now.isInWorld && lastKeyPress.Forbids(now, lightTime);
}

void PressDebouncer::GoOn(Vector2 spot) {
  for (Tap& tap : taps) {
    if (IsAt(tap, spot)) tap.press.GoOn(AimOf(tap), lightTime);
  }
}

void PressDebouncer::GoOn(Key key, const Aim& now) {
  if (key == lastKey) lastKeyPress.GoOn(now, lightTime);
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
  // Some frames in a row may hang while a place loads. Where all are long, each shows something.
  constexpr double growth = 1.2;
  usualFrame = std::clamp(realSeconds, longFrame, usualFrame * growth);
  const double seen = std::min(realSeconds, usualFrame);
  seenTime += seen;
  if (!isDark) lightTime += seen;
}

}  // namespace engine
