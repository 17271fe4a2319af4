#include "engine/device/Input.h"

#include "engine/time/World.h"

namespace engine {

Input::Input(World& world) { world.Input.Add(this, &Input::BeginFrame); }

void Input::BeginFrame() {
  pressed.fill(false);
  wheel = 0;
  for (Touch& touch : touches) touch.movement = {};
  for (const InputEvent& event : std::exchange(arrived, {})) Handle(event);
}

void Input::Handle(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  switch (event.kind) {
    case Kind::KeyDown:
    case Kind::KeyUp:
    case Kind::KeyLost:
      HandleKey(event);
      return;
    case Kind::Text:
      if (typing) {
        typing->OnText(event.text);
        return;
      }
      break;
    case Kind::Wheel:
      pointer = event.position;
      wheel += event.wheel.y;
      break;
    case Kind::FocusLost:
      LoseKeys();
      shift = control = false;
      touches.clear();
      break;
    default:
      HandleFinger(event);
  }
  Happened(event);
}

void Input::HandleKey(const InputEvent& event) {
  bool down = event.kind == InputEvent::Kind::KeyDown;
  if (event.key == Key::Shift) shift = down;
  if (event.key == Key::Control) control = down;
  if (typing) {
    if (down) typing->OnKey(event.key, shift, control);
    // If Escape has just ended the typing, handle the key as usual, too: it then also closes the
    // window around the text field. Otherwise the first press would seem to do nothing.
    if (typing || !down || event.key != Key::Escape) return;
  }
  auto key = static_cast<std::size_t>(event.key);
  // Ignore the release of a key that was pressed during typing: listeners of Happened have never
  // seen it pressed.
  if (held[key] == down && !event.repeated) return;
  held[key] = down;
  if (down && !event.repeated) pressed[key] = true;
  Happened(event);
}

void Input::HandleFinger(const InputEvent& event) {
  pointer = event.position;
  auto known = std::find_if(touches.begin(), touches.end(),
                            [&event](const Touch& each) { return each.finger == event.finger; });
  if (event.kind == InputEvent::Kind::FingerDown) {
    if (known == touches.end()) touches.push_back({event.finger, event.position, {}});
  } else if (known != touches.end()) {
    known->movement += event.position - known->position;
    known->position = event.position;
    if (event.kind != InputEvent::Kind::FingerMove) touches.erase(known);
  }
}

void Input::LoseKeys() {
  for (std::size_t key = 0; key < keyCount; ++key) {
    if (!held[key]) continue;
    held[key] = false;
    InputEvent released;
    released.kind = InputEvent::Kind::KeyLost;
    released.key = static_cast<Key>(key);
    Happened(released);
  }
}

void Input::TypeTo(Ref<ITyping> target) {
  if (typing == target) return;
  Ref<ITyping> before = std::exchange(typing, target);
  if (typing) LoseKeys();
  if (before) before->OnTypingEnded();
}

}  // namespace engine
