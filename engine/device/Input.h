#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/device/InputEvent.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

class World;

// Whoever the keyboard writes to, such as a text field.
class ITyping {
 public:
  virtual ~ITyping() = default;
  virtual void OnText(std::string_view text) = 0;
  virtual void OnKey(Key key, bool shift, bool control) = 0;
  // The keyboard now writes elsewhere.
  virtual void OnTypingEnded() = 0;
};

// A finger on the screen.
struct Touch {
  int finger = 0;
  Vector2 position;
  Vector2 movement;  // since the frame before
};

// What the player does with fingers, mouse and keyboard. Events that arrive between two frames
// are told at the beginning of the next one, in their order. While somebody is being typed to,
// all keys go there, and for everybody else none is held.
class Input : public Tracked {
 public:
  explicit Input(World& world);

  void Push(InputEvent event) { arrived.push_back(std::move(event)); }

  // Each event, except keys and text that go to whoever is being typed to.
  Event<const InputEvent&> Happened;

  bool IsHeld(Key key) const { return held[static_cast<std::size_t>(key)]; }
  // In this frame.
  bool WasPressed(Key key) const { return pressed[static_cast<std::size_t>(key)]; }
  std::span<const Touch> Touches() const { return touches; }
  // Of the mouse, or the finger that moved last.
  Vector2 PointerPosition() const { return pointer; }
  // Turned in this frame.
  float Wheel() const { return wheel; }

  // None ends typing.
  void TypeTo(Ref<ITyping> target);
  bool IsTyping() const { return bool(typing); }
  bool IsTypingTo(const ITyping* target) const { return target && typing.Get() == target; }

 private:
  static constexpr auto keyCount = static_cast<std::size_t>(Key::F12) + 1;

  void BeginFrame();
  void Handle(const InputEvent& event);
  void HandleKey(const InputEvent& event);
  void HandleFinger(const InputEvent& event);
  void LoseKeys();

  std::vector<InputEvent> arrived;
  std::array<bool, keyCount> held{};
  std::array<bool, keyCount> pressed{};
  // As the keyboard has them, also while typing.
  bool shift = false;
  bool control = false;
  std::vector<Touch> touches;
  Vector2 pointer;
  float wheel = 0;
  Ref<ITyping> typing;
};

}  // namespace engine
