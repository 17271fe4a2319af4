#pragma once

#include <vector>

#include "engine/canvas/LastPress.h"
#include "engine/device/InputEvent.h"
#include "engine/object/Geometry.h"

namespace engine {

class Canvases;
class Hotkey;

// Remembers what was pressed last, on each spot of the screen and with a key, and so whether the
// next press there can be meant.
//
// Its clock stands still while nobody can see what there is: a frame that hangs shows nothing new,
// nor does a dark screen.
class PressDebouncer {
 public:
  using Aim = LastPress::Aim;

  explicit PressDebouncer(const Canvases& all) : canvases(all) {}

  // What somebody means who presses this; null for nothing.
  static Aim AimAt(SceneObject* element);
  static Aim AimAt(const Hotkey* keys);

  // Whether a finger on that spot, or the key, can't mean what it would press now.
  bool Forbid(Vector2 spot) const;
  bool Forbid(Key key, const Aim& now) const;
  // Somebody presses there, whether it is heard or not.
  void GoOn(Vector2 spot);
  void GoOn(Key key, const Aim& now);
  // That was heard.
  void Add(Vector2 spot, const Aim& aim);
  void Add(Key key, const Aim& aim);

  void EndFrame(double realSeconds);
  void SetDark(bool on) { isDark = on; }
  // Real seconds of frames that didn't hang, dark or not.
  double SeenTime() const { return seenTime; }

 private:
  struct Tap {
    Vector2 spot;
    LastPress press;
  };

  bool IsAt(const Tap& tap, Vector2 spot) const;
  // What somebody would press now who taps there again.
  Aim AimOf(const Tap& tap) const;

  const Canvases& canvases;
  std::vector<Tap> taps;
  Key lastKey{};
  LastPress lastKeyPress;

  static constexpr double longFrame = 0.05;
  double usualFrame = longFrame;  // or less
  bool isDark = false;
  double seenTime = 0;
  double lightTime = 0;  // the same, but for when it was dark
};

}  // namespace engine
