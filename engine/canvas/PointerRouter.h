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

// Leads every finger to the interface elements that it touches, each on its own.
//
// An event goes to the topmost element under the finger, or else to the nearest object above that
// handles this kind of event. A press belongs to the object that took it until the release. When
// the finger starts to drag something else (the list around a button), the press ends without a
// click. At the release come, in this order: up, click or drop, end of the drag.
//
// What is pressed and gets deactivated hears "up" first.
//
// A finger that taps the same spot once more at once, or a key that is pressed again, means what it
// has just pressed (see PressDebouncer). Nor does a finger press what nobody can have seen yet (see
// TapGracePeriod). Of buttons for things in the world (see IWorldButton), both mean those things.
class PointerRouter : public Tracked {
 public:
  explicit PointerRouter(World& world);

  // For keys and tests that act as a finger; real ones come from the input device.
  void Press(int pointer, Vector2 position);
  void Move(int pointer, Vector2 position);
  void Release(int pointer, Vector2 position);
  // Ends what the finger holds, without click or drop.
  void Cancel(int pointer);
  void Wheel(Vector2 position, float lines);
  // Whether a finger that came down there now, or that key, would press nothing: it can't mean what
  // is there.
  bool IsTooSoon(Vector2 position) const;
  bool IsTooSoon(Key key) const;
  // Real seconds in which somebody could see what there is: a frame that hangs shows nothing new.
  double SeenTime() const { return lastPresses.SeenTime(); }
  // As long as it is dark, nobody sees what came of his last tap, or key.
  void SetDark(bool on) { lastPresses.SetDark(on); }

  // For elements that keys can press. Answers which finger they are.
  int Add(Hotkey& keys);
  void Remove(Hotkey& keys);

 private:
  struct Held {
    int pointer = 0;
    Vector2 start;
    Vector2 position;
    Ref<SceneObject> pressed;    // hears "up"
    Ref<SceneObject> clickable;  // hears the click, if the finger leaves it there
    Ref<SceneObject> draggable;
    bool dragging = false;
    LastPress::Aim aim;
  };

  void OnFrameEnded();
  void OnInput(const InputEvent& event);
  void OnKeyDown(Key key);
  void OnDeactivating(SceneObject& object);
  // What that key would press, or null.
  Hotkey* FindFor(Key key) const;
  // Takes the finger's state, so that whatever a listener does finds it already released.
  bool Take(int pointer, Held& held);
  PointerEvent EventOf(const Held& held) const;
  void BeginDrag(Held held);
  // What it has pressed: the next tap there may still mean that.
  void Remember(const Held& held);
  Held* Find(int pointer);
  // Whether a finger means the thing in the world that it pressed, wherever its button lies by now.
  bool StillMeansIt(const Held& held, SceneObject* hit) const;

  Canvases& canvases;
  Input& input;
  Clock& clock;
  std::vector<Held> fingers;
  std::vector<Hotkey*> keyPresses;
  static constexpr int firstKeyFinger = 1 << 16;  // beyond all real ones
  int nextKeyFinger = firstKeyFinger;
  PressDebouncer lastPresses;
};

}  // namespace engine
