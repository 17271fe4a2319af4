#pragma once

#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {

// Keys by what stands on them on an English keyboard.
ENGINE_ENUM(Key, int, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X,
            Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
            Space, Enter, Escape, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp,
            PageDown, Shift, Control, Alt, Minus, Equals, Comma, Period, Slash, Semicolon, Quote,
            LeftBracket, RightBracket, Backslash, Backquote, F1, F2, F3, F4, F5, F6, F7, F8, F9,
            F10, F11, F12);

// One thing that the player did, as the window or a test script reports it. Positions are screen
// pixels from the lower left.
struct InputEvent {
  enum class Kind {
    FingerDown,  // the mouse is a finger while its button is held,
    FingerMove,  // and moves without touching while it isn't
    FingerUp,
    FingerLost,  // taken away by the system: ends what it held, and clicks nothing
    Wheel,
    KeyDown,  // again and again while it is held, with "repeated"
    KeyUp,
    KeyLost,  // somebody else gets the keys from here on
    Text,     // what the keyboard writes, in UTF-8
    FocusLost,
  };
  static constexpr int mouse = 0;

  Kind kind = Kind::FingerDown;
  int finger = mouse;
  Vector2 position;
  // Lines, upwards positive.
  Vector2 wheel;
  engine::Key key = engine::Key::None;
  bool repeated = false;
  std::string text;
};

}  // namespace engine
