#include "engine/canvas/LastPresses.h"

#include <algorithm>

#include "engine/canvas/Canvases.h"
#include "engine/canvas/KeyPress.h"
#include "engine/canvas/PointerTargets.h"
#include "engine/canvas/StandIn.h"

namespace engine {
namespace {

// How near a second tap comes to the first, in parts of the screen's height: half a thumb.
constexpr float sameSpot = 0.06f;

}  // namespace

LastPresses::Aim LastPresses::AimAt(SceneObject* element) {
  const auto* standIn = element ? element->Get<IStandIn>() : nullptr;
  if (standIn) return {standIn->StandsFor(), true};
  return {element, false};
}

LastPresses::Aim LastPresses::AimAt(const KeyPress* keys) {
  if (!keys) return {};
  Aim aim = AimAt(&keys->Object());
  aim.isInWorld |= keys->isPatient;
  return aim;
}

bool LastPresses::IsAt(const Tap& tap, Vector2 spot) const {
  return Distance(spot, tap.spot) < sameSpot * canvases.ScreenSize().y;
}

LastPresses::Aim LastPresses::AimOf(const Tap& tap) const {
  return AimAt(NearestClickable(canvases.Hit(tap.spot)));
}

// Fingers may be as near on two neighbours, so what counts is whether the first one's is still
// there.
bool LastPresses::Forbid(Vector2 spot) const {
  return std::ranges::any_of(taps, [&](const Tap& tap) {
    return IsAt(tap, spot) && tap.press.Forbids(AimOf(tap), lightTime);
  });
}

// Windows hear keys at once.
bool LastPresses::Forbid(Key key, const Aim& now) const {
  return key == lastKey && now.isInWorld && lastKeyPress.Forbids(now, lightTime);
}

void LastPresses::GoOn(Vector2 spot) {
  for (Tap& tap : taps) {
    if (IsAt(tap, spot)) tap.press.GoOn(AimOf(tap), lightTime);
  }
}

void LastPresses::GoOn(Key key, const Aim& now) {
  if (key == lastKey) lastKeyPress.GoOn(now, lightTime);
}

void LastPresses::Add(Vector2 spot, const Aim& aim) {
  std::erase_if(taps, [this](const Tap& each) { return each.press.IsOver(lightTime); });
  taps.push_back({spot, {aim, LastPress::By::Finger, lightTime}});
}

void LastPresses::Add(Key key, const Aim& aim) {
  lastKey = key;
  lastKeyPress = {aim, LastPress::By::Key, lightTime};
}

void LastPresses::EndFrame(double realSeconds) {
  // Some frames in a row may hang while a place loads. Where all are long, each shows something.
  constexpr double growth = 1.2;
  usualFrame = std::clamp(realSeconds, longFrame, usualFrame * growth);
  const double seen = std::min(realSeconds, usualFrame);
  seenTime += seen;
  if (!isDark) lightTime += seen;
}

}  // namespace engine
