#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/device/InputEvent.h"
#include "engine/object/Component.h"

namespace engine {

class PointerRouter;

// Lets keys press the interface element on its object, just as a finger would. The press lasts
// while the key is held, and works only while nothing covers the element. If several elements have
// the same key, the topmost is pressed, so that Escape closes one window at a time.
//
// All keys of one element act together as one finger, which moves from point to point. For example,
// a player holds Left on a joystick and then presses Right, too: the finger moves to the right, and
// the hero turns round at once.
class Hotkey : public Component {
 public:
  struct Binding {
    engine::Key key = engine::Key::None;
    // The point on the element that the key presses, from (-1, -1) at its lower left to (1, 1) at
    // its upper right. If several keys are held, their points are combined: Up and Right together
    // move a joystick diagonally. If keys contradict each other, such as Left and Right, the one
    // that was pressed last counts.
    Vector2 point;

    static void Describe(Description<Binding>& d);
  };
  std::vector<Binding> keys;
  // If true, a key that goes down while something covers the element isn't lost: it presses the
  // element as soon as the element is uncovered. So the hero runs on if the player holds Right
  // while the screen is faded out.
  bool catchesUp = false;
  // If true, a key doesn't press this element for a moment after it has pressed something else (see
  // PressDebouncer). Otherwise a player who presses the key once too often in a dialog would use
  // the thing behind the dialog. Pickups are an exception: the player can take them without a
  // pause.
  bool isPatient = false;
  // Raised when one of the keys goes down. If the event has listeners, the keys don't press the
  // element.
  AuthoredEvent<> pressed;

  // Whether the element has this key and nothing covers the point that it presses.
  bool CanPress(Key key) const;
  void Press(Key key);
  // Ends the press. Pass true for "clicks" if the player has released the key. Pass false if the
  // key was taken away, for example because a text field gets all keys now: then nothing is
  // clicked.
  void Release(Key key, bool clicks);

  static void Describe(Description<Hotkey>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  const Binding* Find(Key key) const;
  // Returns the point that these keys press together, in screen pixels.
  Vector2 PointOf(const std::vector<Binding>& fingers) const;

  std::vector<Binding> held;  // the bindings whose keys are down, the last pressed at the end
  int pointer = 0;
};

}  // namespace engine
