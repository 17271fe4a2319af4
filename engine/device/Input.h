#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/device/InputEvent.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

class World;

// Receives what is typed on the keyboard, as a text field does.
class ITyping {
 public:
  virtual ~ITyping() = default;
  virtual void OnText(std::string_view text) = 0;
  virtual void OnKey(Key key, bool shift, bool control) = 0;
  // Called when typed text no longer goes to this object.
  virtual void OnTypingEnded() = 0;
};

// A finger on the screen.
struct Touch {
  int finger = 0;
  Vector2 position;
  Vector2 movement;  // since the previous frame
};

// Collects what the player does with fingers, mouse and keyboard. Events that arrive between two
// frames are handled in their order at the beginning of the next frame. While the player types into
// an ITyping, all keys go to it, and IsHeld is false for all keys.
class Input : public Tracked {
 public:
  explicit Input(World& world);

  void Push(InputEvent event) { arrived.push_back(std::move(event)); }

  // Raised for each event, except for keys and text that go to an ITyping. The Escape key that ends
  // the typing also raises it.
  Event<const InputEvent&> Happened;

  bool IsHeld(Key key) const { return held[static_cast<std::size_t>(key)]; }
  // Whether the key was pressed in this frame.
  bool WasPressed(Key key) const { return pressed[static_cast<std::size_t>(key)]; }
  std::span<const Touch> Touches() const { return touches; }
  // The position of the mouse, or of the finger that moved last.
  Vector2 PointerPosition() const { return pointer; }
  // How far the wheel was turned in this frame: in lines, upwards positive.
  float Wheel() const { return wheel; }

  // Sends all typing to this object from now on. Null ends the typing.
  void TypeTo(Ref<ITyping> target);
  bool IsTyping() const { return bool(typing); }
  bool IsTypingTo(const ITyping* target) const { return target && typing.Get() == target; }

 private:
  static constexpr auto keyCount = static_cast<std::size_t>(Key::F12) + 1;

  void BeginFrame();
  void Handle(const InputEvent& event);
  void HandleKey(const InputEvent& event);
  void HandleFinger(const InputEvent& event);
  // Releases all keys. Listeners receive KeyLost instead of KeyUp, because the player didn't
  // release them.
  void LoseKeys();

  std::vector<InputEvent> arrived;
  std::array<bool, keyCount> held{};
  std::array<bool, keyCount> pressed{};
  // Whether these keys are down. Unlike "held", this is also kept up to date during typing.
  bool shift = false;
  bool control = false;
  std::vector<Touch> touches;
  Vector2 pointer;
  float wheel = 0;
  Ref<ITyping> typing;
};

}  // namespace engine
