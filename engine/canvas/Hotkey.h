#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/device/InputEvent.h"
#include "engine/object/Component.h"

namespace engine {

class PointerRouter;

// Lets keys press an element on the screen, just as a finger would: held as long as the key is,
// and only while nothing covers the element. Of several elements with the same key, the topmost is
// pressed, so that Escape closes one window at a time.
//
// All keys of an element together are one finger, which slides from point to point: a stick with
// the keys Left and Right turns round when the second is pressed before the first is let go.
class Hotkey : public Component {
 public:
  struct Binding {
    engine::Key key = engine::Key::None;
    // Where the finger lies on the element, from (-1, -1) at its lower left to (1, 1) at its upper
    // right. Keys that differ in x and y add up, as up and right do on a stick.
    Vector2 point;

    static void Describe(Description<Binding>& d);
  };
  std::vector<Binding> keys;
  // A key that went down while something covered the element presses it as soon as that is gone:
  // who keeps Right held through a fade runs on.
  bool catchesUp = false;
  // Deaf to a key that has pressed something else a moment before, unless it picks things up: who
  // has answered once too often doesn't mean what lay behind the question.
  bool isPatient = false;
  // What a key does in place of pressing the element, if anything listens.
  AuthoredEvent<> pressed;

  // Whether a finger could press the element there and then.
  bool CanPress(Key key) const;
  void Press(Key key);
  // Without a click when the key was taken away rather than let go.
  void Release(Key key, bool clicks);

  static void Describe(Description<Hotkey>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  const Binding* Find(Key key) const;
  // In screen pixels.
  Vector2 PointOf(const std::vector<Binding>& fingers) const;

  std::vector<Binding> held;  // the last pressed at the end
  int pointer = 0;
};

}  // namespace engine
