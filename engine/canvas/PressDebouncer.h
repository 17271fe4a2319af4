#pragma once

#include <vector>

#include "engine/canvas/LastPress.h"
#include "engine/device/InputEvent.h"
#include "engine/object/Geometry.h"

namespace engine {

class Canvases;
class Hotkey;

// Ignores presses that the player can't have meant. For example, a player taps twice, and the first
// tap closes a window: the second tap would hit what lies behind the window, so it is ignored. A
// second press of the same key is ignored, too, if it would press something in the world. LastPress
// has the rules.
//
// Time counts here only while the player can see the current state of the game: not while the
// screen is dark, and only in part while a frame hangs.
class PressDebouncer {
 public:
  using Aim = LastPress::Aim;

  explicit PressDebouncer(const Canvases& all) : canvases(all) {}

  // What a press of this element, or of one of these keys, is meant for. The target is null if the
  // parameter is null.
  static Aim AimAt(SceneObject* element);
  static Aim AimAt(const Hotkey* keys);

  // Whether a press on this spot, or of this key, must be ignored.
  bool Forbid(Vector2 spot) const;
  bool Forbid(Key key, const Aim& now) const;
  // Call these for each press, even if it is ignored. If the player keeps pressing, presses are
  // ignored for longer.
  void Prolong(Vector2 spot);
  void Prolong(Key key, const Aim& now);
  // Call these for each press that has taken effect.
  void Add(Vector2 spot, const Aim& aim);
  void Add(Key key, const Aim& aim);

  // Call this at the end of each frame, with the frame's length in seconds.
  void EndFrame(double realSeconds);
  void SetDark(bool on) { isDark = on; }
  // Seconds of real time without those in which frames hung. Includes the time when the screen was
  // dark.
  double SeenTime() const { return seenTime; }

 private:
  struct Tap {
    Vector2 spot;
    LastPress press;
  };

  bool IsAt(const Tap& tap, Vector2 spot) const;
  // What the player would press now with another tap on the same spot.
  Aim AimOf(const Tap& tap) const;

  const Canvases& canvases;
  std::vector<Tap> taps;
  Key lastKey{};
  LastPress lastKeyPress;

  // Frames up to this length (in seconds) always count in full.
  static constexpr double longFrame = 0.05;
  // The length (in seconds) up to which a frame counts in full at present. The rest of a longer
  // frame counts as hanging. This limit grows slowly while all frames are long, as on a slow
  // device.
  double usualFrame = longFrame;
  bool isDark = false;
  double seenTime = 0;
  double lightTime = 0;  // seenTime without the time when the screen was dark
};

}  // namespace engine
