#include "engine/canvas/PointerRouter.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/PointerTargets.h"
#include "engine/canvas/TapGracePeriod.h"
#include "engine/device/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// How far a finger may move before a drag begins, as a fraction of the screen's height.
// dragThreshold is for elements that don't react to clicks: joysticks and sliders must follow small
// movements. slipThreshold is for elements that do, such as an item in the bag, or a button in a
// list. It is larger, because a drag cancels the click, and a finger easily rolls that far during a
// tap.
constexpr float dragThreshold = 0.01f;
constexpr float slipThreshold = 0.02f;

template <class Kind>
void Send(const Ref<SceneObject>& object, void (Kind::*method)(const PointerEvent&),
          const PointerEvent& event) {
  if (!object || !object->IsActive()) return;
  // Collect the listeners first. One of them may deactivate the object (a button may close its
  // window), and the others must still receive the event.
  std::vector<std::pair<Ref<Component>, Kind*>> listeners;
  for (const auto& component : object->Components()) {
    Kind* listener = SceneObject::Cast<Kind>(*component);
    if (listener && component->Enabled()) listeners.push_back({component.get(), listener});
  }
  for (const auto& [component, listener] : listeners) {
    if (!component) continue;
    Scene::Guard(*component, "pointer event", [&] { (listener->*method)(event); });
  }
}

bool IsIn(const Ref<SceneObject>& object, const SceneObject& outer) {
  return object && (object == &outer || object->IsChildOf(outer));
}

// Whether the element is a control that the player holds to steer, such as the joystick. Presses on
// it are never ignored. Otherwise the player's thumb would be down, but the hero wouldn't run until
// the player lifted the thumb and pressed again.
bool IsSteeredBy(const SceneObject* element) {
  const auto* keys = element ? element->Get<Hotkey>() : nullptr;
  return keys && keys->catchesUp;
}

}  // namespace

PointerRouter::PointerRouter(World& world)
    : canvases(world.Get<Canvases>()),
      input(world.Get<engine::Input>()),
      clock(world.clock),
      debouncer(canvases) {
  input.Happened.Add(this, &PointerRouter::OnInput);
  world.scene.Deactivating.Add(this, &PointerRouter::OnDeactivating);
  world.FrameEnded.Add(this, &PointerRouter::OnFrameEnded);
}

void PointerRouter::OnFrameEnded() { debouncer.EndFrame(clock.RealDelta()); }

void PointerRouter::OnInput(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  switch (event.kind) {
    case Kind::FingerDown:
      return Press(event.finger, event.position);
    case Kind::FingerMove:
      return Move(event.finger, event.position);
    case Kind::FingerUp:
      return Release(event.finger, event.position);
    case Kind::FingerLost:
      return Cancel(event.finger);
    case Kind::Wheel:
      return Wheel(event.position, event.wheel.y);
    case Kind::FocusLost:
      while (!fingers.empty()) Cancel(fingers.back().pointer);
      return;
    case Kind::KeyDown:
      if (!event.repeated) OnKeyDown(event.key);
      return;
    case Kind::KeyUp:
    case Kind::KeyLost:
      for (Hotkey* keys : std::vector(hotkeys)) {
        // Releasing an earlier element may have removed this one from the list. Skip it then.
        if (std::ranges::count(hotkeys, keys) == 0) continue;
        keys->Release(event.key, event.kind == Kind::KeyUp);
      }
      return;
    case Kind::Text:
      return;
  }
}

int PointerRouter::Add(Hotkey& keys) {
  hotkeys.push_back(&keys);
  return nextKeyFinger++;
}

void PointerRouter::Remove(Hotkey& keys) { std::erase(hotkeys, &keys); }

Hotkey* PointerRouter::FindFor(Key key) const {
  Hotkey* topmost = nullptr;
  for (Hotkey* keys : hotkeys) {
    if (!keys->CanPress(key)) continue;
    if (!topmost || canvases.IsAbove(keys->Object(), topmost->Object())) topmost = keys;
  }
  return topmost;
}

void PointerRouter::OnKeyDown(Key key) {
  Hotkey* topmost = FindFor(key);
  const LastPress::Aim aim = PressDebouncer::AimAt(topmost);
  const bool isTooSoon = debouncer.Forbid(key, aim);
  debouncer.Prolong(key, aim);
  if (!topmost || isTooSoon) return;
  debouncer.Add(key, aim);
  topmost->Press(key);
}

bool PointerRouter::IsTooSoon(Key key) const {
  return debouncer.Forbid(key, PressDebouncer::AimAt(FindFor(key)));
}

PointerRouter::Held* PointerRouter::Find(int pointer) {
  auto found = std::ranges::find(fingers, pointer, &Held::pointer);
  return found == fingers.end() ? nullptr : &*found;
}

bool PointerRouter::Take(int pointer, Held& held) {
  Held* found = Find(pointer);
  if (!found) return false;
  held = *found;
  fingers.erase(fingers.begin() + (found - fingers.data()));
  return true;
}

PointerEvent PointerRouter::EventOf(const Held& held) const {
  PointerEvent event;
  event.pointer = held.pointer;
  event.position = held.position;
  event.pressPosition = held.start;
  if (held.dragging) event.dragged = held.draggable;
  return event;
}

void PointerRouter::Press(int pointer, Vector2 position) {
  Cancel(pointer);
  if (pointer < firstKeyFinger) {
    const bool isTooSoon = IsTooSoon(position);
    debouncer.Prolong(position);
    if (isTooSoon) return;
  }
  SceneObject* hit = canvases.Hit(position);
  Held held;
  held.pointer = pointer;
  held.start = held.position = position;
  held.pressed = Nearest<IPointerDown, IPointerUp>(hit);
  held.clickable = NearestClickable(hit);
  held.aim = PressDebouncer::AimAt(held.clickable.Get());
  held.draggable = Nearest<IDragBegin, IDrag, IDragEnd>(hit);
  fingers.push_back(held);

  auto* typing = held.pressed ? held.pressed->Get<ITyping>() : nullptr;
  if (!input.IsTypingTo(typing)) input.TypeTo(nullptr);
  Send(held.pressed, &IPointerDown::OnPointerDown, EventOf(held));
}

void PointerRouter::Move(int pointer, Vector2 position) {
  Held* held = Find(pointer);
  if (!held || held->position == position) return;
  Vector2 movement = position - held->position;
  held->position = position;
  if (!held->dragging) {
    const bool losesTap = held->clickable && Handles<IPointerClick>(*held->clickable);
    const float threshold = losesTap ? slipThreshold : dragThreshold;
    if (Distance(position, held->start) <= threshold * canvases.ScreenSize().y) return;
    if (!held->draggable || !held->draggable->IsActive()) return;
    held->dragging = true;
    BeginDrag(*held);
    // BeginDrag notifies listeners. One of them may have ended the drag or released the finger.
    held = Find(pointer);
    if (!held || !held->dragging) return;
  }
  PointerEvent event = EventOf(*held);
  event.movement = movement;
  Send(held->draggable, &IDrag::OnDrag, event);
}

void PointerRouter::BeginDrag(Held held) {
  if (held.clickable != held.draggable) Find(held.pointer)->clickable = nullptr;
  if (held.pressed != held.draggable) {
    Find(held.pointer)->pressed = nullptr;
    Send(held.pressed, &IPointerUp::OnPointerUp, EventOf(held));
  }
  Send(held.draggable, &IDragBegin::OnDragBegin, EventOf(held));
}

void PointerRouter::Release(int pointer, Vector2 position) {
  Move(pointer, position);
  Held held;
  if (!Take(pointer, held)) return;
  // Don't remember a tap on nothing. The next tap must count, since it may be meant for a thing
  // that the hero is just running past. Remember presses on things in the world even if "clickable"
  // is null: the thing has then disappeared while it was pressed.
  if (held.clickable || held.aim.isInWorld) Remember(held);
  PointerEvent event = EventOf(held);
  // A finger rolls a little during a tap, and may end beside the button on which the tap began. So
  // look where it began.
  SceneObject* hit = canvases.Hit(!held.dragging && Rests(held) ? held.start : position);
  Ref<SceneObject> clicked =
      StillClicksTarget(held, hit) ? held.clickable : Nearest<IPointerClick>(hit);
  // Look behind the dragged element: it is always under the finger, and would hide the target of
  // the drop.
  Ref<SceneObject> target = held.dragging && held.draggable
                                ? Nearest<IDrop>(canvases.Hit(position, held.draggable.Get()))
                                : nullptr;

  Send(held.pressed, &IPointerUp::OnPointerUp, event);
  // If the button stands for a thing in the world (see IWorldButton), compare the things instead of
  // the buttons. Since the press, the button may have been given another thing, or the thing
  // another button.
  bool isClick = clicked && (held.aim.isInWorld || clicked == held.clickable) &&
                 PressDebouncer::AimAt(clicked.Get()).target == held.aim.target;
  // If the element is dropped into the object that already contains it, nothing would change. The
  // finger has only slipped, so this counts as a click.
  bool isMove = target && !IsIn(held.draggable, *target);
  if (isClick && !isMove) {
    Send(clicked, &IPointerClick::OnPointerClick, event);
  } else if (target && held.draggable && held.draggable->IsActive()) {
    Send(target, &IDrop::OnDrop, event);
  }
  if (held.dragging) Send(held.draggable, &IDragEnd::OnDragEnd, event);
}

bool PointerRouter::Rests(const Held& held) const {
  return Distance(held.position, held.start) <= slipThreshold * canvases.ScreenSize().y;
}

// The button of a thing in the world can move away from under a resting finger, for example when
// loot drops beside the thing. The release must still click the thing then.
bool PointerRouter::StillClicksTarget(const Held& held, SceneObject* hit) const {
  if (!held.aim.isInWorld || !held.clickable || !held.clickable->IsActive()) return false;
  return Rests(held) && (!hit || PressDebouncer::AimAt(NearestClickable(hit)).isInWorld) &&
         PressDebouncer::AimAt(held.clickable.Get()).target == held.aim.target;
}

void PointerRouter::Cancel(int pointer) {
  Held held;
  if (!Take(pointer, held)) return;
  Send(held.pressed, &IPointerUp::OnPointerUp, EventOf(held));
  if (held.dragging) Send(held.draggable, &IDragEnd::OnDragEnd, EventOf(held));
}

void PointerRouter::Wheel(Vector2 position, float lines) {
  PointerEvent event;
  event.position = event.pressPosition = position;
  event.wheel = lines;
  Send<IWheel>(Nearest<IWheel>(canvases.Hit(position)), &IWheel::OnWheel, event);
}

void PointerRouter::Remember(const Held& held) {
  if (held.pointer < firstKeyFinger) debouncer.Add(held.start, held.aim);
}

bool PointerRouter::IsTooSoon(Vector2 position) const {
  SceneObject* hit = canvases.Hit(position);
  if (IsSteeredBy(NearestClickable(hit))) return false;
  if (debouncer.Forbid(position)) return true;
  const auto* question = hit ? hit->GetInParents<TapGracePeriod>() : nullptr;
  return question && !question->CanBeSeen();
}

void PointerRouter::OnDeactivating(SceneObject& object) {
  std::vector<Held> released;
  for (Held& held : fingers) {
    if (IsIn(held.pressed, object)) {
      released.push_back(held);
      held.pressed = nullptr;
    }
    if (IsIn(held.clickable, object)) {
      Remember(held);  // so that a quick second tap doesn't click what lies behind the object
      held.clickable = nullptr;
    }
    if (IsIn(held.draggable, object)) {
      held.draggable = nullptr;
      held.dragging = false;
    }
  }
  for (const Held& held : released) {
    Send(held.pressed, &IPointerUp::OnPointerUp, EventOf(held));
  }
}

}  // namespace engine
