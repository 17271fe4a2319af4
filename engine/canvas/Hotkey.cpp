/*
 * Turns held keys into one finger that PointerRouter treats as a pointer. OnEnable obtains the
 * pointer's number, which all later calls need. The list of held bindings drives the rest: the
 * first key puts the finger down, further keys move it, and the end of the last one lifts or
 * cancels it.
 */
#include "engine/canvas/Hotkey.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(Hotkey);

void Hotkey::Describe(Description<Hotkey>& d) {
  d.Field("keys", &Hotkey::keys)
      .Field("catchesUp", &Hotkey::catchesUp)
      .Field("isPatient", &Hotkey::isPatient)
      .Field("pressed", &Hotkey::pressed);
}

void Hotkey::Binding::Describe(Description<Binding>& d) {
  d.Field("key", &Binding::key).Field("point", &Binding::point);
}

void Hotkey::OnEnable() { pointer = World().Get<PointerRouter>().Add(*this); }

void Hotkey::OnDisable() {
  held.clear();
  World().Get<PointerRouter>().Remove(*this);
  World().Get<PointerRouter>().Cancel(pointer);
}

void Hotkey::Update() {
  if (!catchesUp) return;
  auto& input = World().Get<Input>();
  for (const Binding& binding : keys) {
    // A key that is already in "held" must not be pressed again in each frame.
    bool pressed = std::ranges::find(held, binding.key, &Binding::key) != held.end();
    if (!pressed && input.IsHeld(binding.key) && CanPress(binding.key)) Press(binding.key);
  }
}

const Hotkey::Binding* Hotkey::Find(Key key) const {
  auto found = std::ranges::find(keys, key, &Binding::key);
  return found == keys.end() ? nullptr : &*found;
}

Vector2 Hotkey::PointOf(const std::vector<Binding>& fingers) const {
  Vector2 point;
  for (const Binding& finger : fingers) {
    // A zero leaves the axis to the other keys. Left (-1, 0), Up (0, 1) and then Right (1, 0) give
    // (1, 1), the upper right corner.
    if (finger.point.x != 0) point.x = finger.point.x;
    if (finger.point.y != 0) point.y = finger.point.y;
  }
  auto* rect = Object().Get<RectTransform>();
  if (!rect) return {};
  Rect local = rect->LocalRect();
  return rect->ToScreen().Point(local.Center() + local.Size() * point * 0.5f);
}

bool Hotkey::CanPress(Key key) const {
  const Binding* binding = Find(key);
  if (!binding) return false;
  SceneObject* hit = World().Get<Canvases>().Hit(PointOf({*binding}));
  // Children count as the element itself, so a text on a button doesn't block its key.
  return hit && (hit == &Object() || hit->IsChildOf(Object()));
}

void Hotkey::Press(Key key) {
  const Binding* binding = Find(key);
  if (!binding) return;
  // The key isn't added to "held" here, so its Release does nothing.
  if (pressed.HasListeners()) return pressed();
  held.push_back(*binding);
  auto& pointers = World().Get<PointerRouter>();
  if (held.size() == 1) {
    pointers.Press(pointer, PointOf(held));
  } else {
    pointers.Move(pointer, PointOf(held));
  }
}

void Hotkey::Release(Key key, bool clicks) {
  auto released = std::ranges::find(held, key, &Binding::key);
  if (released == held.end()) return;
  // Must come before the erase: with no keys left, PointOf would return the center instead of the
  // point where the finger was.
  Vector2 last = PointOf(held);
  held.erase(released);
  auto& pointers = World().Get<PointerRouter>();
  if (held.empty()) {
    clicks ? pointers.Release(pointer, last) : pointers.Cancel(pointer);
  } else {
    // The finger goes back to the remaining keys: if Left and Right are held and Right is
    // released, it moves left again.
    pointers.Move(pointer, PointOf(held));
  }
}

}  // namespace engine
