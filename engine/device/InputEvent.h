#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {

// Keys are named after their labels on an English keyboard.
ENGINE_ENUM(Key, int, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X,
            Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
            Space, Enter, Escape, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp,
            PageDown, Shift, Control, Alt, Minus, Equals, Comma, Period, Slash, Semicolon, Quote,
            LeftBracket, RightBracket, Backslash, Backquote, F1, F2, F3, F4, F5, F6, F7, F8, F9,
            F10, F11, F12);

// One action of the player, as the window or a test script reports it. Positions are in screen
// pixels, from the lower left corner.
struct InputEvent {
  enum class Kind {
    // The mouse counts as a finger while its button is pressed. Otherwise it only sends FingerMove.
    FingerDown,
    FingerMove,
    FingerUp,
    FingerLost,  // the system has taken the finger away: its press ends without a click
    Wheel,
    KeyDown,  // while the key is held, more of these follow, with "repeated" set
    KeyUp,
    KeyLost,  // the key counts as released, but the player didn't release it
    Text,     // typed text, in UTF-8
    FocusLost,
  };
  static constexpr int mouse = 0;

  Kind kind = Kind::FingerDown;
  int finger = mouse;
  Vector2 position;
  // In lines; y is positive when the wheel is turned upwards.
  Vector2 wheel;
  engine::Key key = engine::Key::None;
  bool repeated = false;
  std::string text;
};

}  // namespace engine
