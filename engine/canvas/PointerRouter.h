#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/PressDebouncer.h"
#include "engine/object/Tracked.h"

namespace engine {

class Canvases;
class Clock;
class Input;
class Hotkey;
class World;
enum class Key : int;
struct InputEvent;

// Sends the events of fingers, mouse and keys to the interface elements that they touch. Each
// finger is handled on its own.
//
// An event goes to the topmost element under the finger. If that element doesn't handle this kind
// of event, the event goes to the nearest of its parents that does.
//
// The object that received a press also receives the release, wherever the finger is released. If
// the finger begins to drag another object, such as the list around a button, the press ends
// without a click. A release sends its events in this order: up, click or drop, end of the drag.
//
// If a pressed object is deactivated, it first receives "up".
//
// Some presses are ignored because the player can't have meant them: a quick second tap on
// something that has just appeared in the same spot (see PressDebouncer), and a tap on a question
// that has only just opened (see TapGracePeriod). For buttons that stand for things in the world
// (see IWorldButton), these rules look at the thing, not at the button.
class PointerRouter : public Tracked {
 public:
  explicit PointerRouter(World& world);

  // Hotkey and tests call these to act as a finger. Real fingers come from Input.
  void Press(int pointer, Vector2 position);
  void Move(int pointer, Vector2 position);
  void Release(int pointer, Vector2 position);
  // Ends the finger's press and drag, without a click or a drop.
  void Cancel(int pointer);
  void Wheel(Vector2 position, float lines);
  // Whether a press of a finger at this position, or of this key, would be ignored now. That is so
  // while the player can't have seen yet what the press would hit.
  bool IsTooSoon(Vector2 position) const;
  bool IsTooSoon(Key key) const;
  // Seconds of real time in which the player could see the current state of the game. Frames that
  // hang count only in part, since they show nothing new.
  double SeenTime() const { return debouncer.SeenTime(); }
  // Call this when the screen has faded to black (true), and when it becomes visible again (false).
  // While the screen is black, the player can't see the result of the last press. So the time for
  // which further presses are ignored stands still.
  void SetDark(bool on) { debouncer.SetDark(on); }

  // Registers an element that keys can press. Returns its pointer number: all keys of the element
  // act as one finger with this number.
  int Add(Hotkey& keys);
  void Remove(Hotkey& keys);

 private:
  // A finger that is down, and what it has pressed.
  struct Held {
    int pointer = 0;
    Vector2 start;
    Vector2 position;
    Ref<SceneObject> pressed;    // receives "up" when the finger is released
    Ref<SceneObject> clickable;  // receives the click, if the finger is released on it
    Ref<SceneObject> draggable;
    bool dragging = false;
    LastPress::Aim aim;
  };

  void OnFrameEnded();
  void OnInput(const InputEvent& event);
  void OnKeyDown(Key key);
  void OnDeactivating(SceneObject& object);
  // Returns the element that the key would press. Null if there is none.
  Hotkey* FindFor(Key key) const;
  // Removes the finger from the list and returns its state. Do this before sending events, so that
  // listeners find the finger already released.
  bool Take(int pointer, Held& held);
  PointerEvent EventOf(const Held& held) const;
  void BeginDrag(Held held);
  // Remembers the press, so that a quick second tap on the same spot doesn't hit something else.
  void Remember(const Held& held);
  Held* Find(int pointer);
  // Whether the finger is still where the press began, or very close to it.
  bool Rests(const Held& held) const;
  // Whether a release still clicks the thing in the world that was pressed, even if its button has
  // moved away from under the finger.
  bool StillClicksTarget(const Held& held, SceneObject* hit) const;

  Canvases& canvases;
  Input& input;
  Clock& clock;
  std::vector<Held> fingers;
  std::vector<Hotkey*> hotkeys;
  // Hotkeys get the pointer numbers from here on. Real fingers must always have lower numbers, and
  // on some systems these count all touches since the device was started. So this number is very
  // high.
  static constexpr int firstKeyFinger = 1 << 30;
  int nextKeyFinger = firstKeyFinger;
  PressDebouncer debouncer;
};

}  // namespace engine
