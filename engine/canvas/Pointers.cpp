#include "engine/canvas/Pointers.h"

#include "engine/canvas/Canvases.h"
#include "engine/canvas/KeyPress.h"
#include "engine/canvas/SeenFirst.h"
#include "engine/canvas/StandIn.h"
#include "engine/device/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/World.h"

namespace engine {
namespace {

// How far a finger may slip before it drags, in parts of the screen's height. Little on what is
// dragged itself, because sticks and sliders steer by that. More where a drag takes the tap away
// from what lies under the finger, such as a button in a list.
constexpr float dragThreshold = 0.01f;
constexpr float slipThreshold = 0.02f;

// How near a second tap comes to the first, in parts of the screen's height: half a thumb.
constexpr float sameSpot = 0.06f;

template <class... Kinds>
bool Handles(const SceneObject& object) {
  return std::ranges::any_of(object.Components(), [](const auto& component) {
    return component->Enabled() && (SceneObject::Cast<Kinds>(*component) || ...);
  });
}

// The object or the nearest one above that handles one of these kinds of event.
template <class... Kinds>
SceneObject* Nearest(SceneObject* object) {
  while (object && !Handles<Kinds...>(*object)) object = object->Parent();
  return object;
}

// A press on something that can't be clicked, such as an open list's empty part, is no click on
// what lies around it.
SceneObject* NearestClickable(SceneObject* object) {
  return Nearest<IPointerDown, IPointerUp, IPointerClick>(object);
}

template <class Kind>
void Send(const Ref<SceneObject>& object, void (Kind::*method)(const PointerEvent&),
          const PointerEvent& event) {
  if (!object || !object->IsActive()) return;
  // A listener may deactivate the object, as a button that closes its window does. The others
  // still hear the event.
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

}  // namespace

Pointers::Pointers(World& world)
    : canvases(world.Get<Canvases>()), input(world.Get<engine::Input>()), clock(world.clock) {
  input.Happened.Add(this, &Pointers::OnInput);
  world.scene.Deactivating.Add(this, &Pointers::OnDeactivating);
  world.FrameEnded.Add(this, &Pointers::OnFrameEnded);
}

void Pointers::OnFrameEnded() {
  // Some frames in a row may hang while a place loads. Where all are long, each shows something.
  constexpr double growth = 1.2;
  const double frame = clock.RealDelta();
  usualFrame = std::clamp(frame, longFrame, usualFrame * growth);
  seenTime += std::min(frame, usualFrame);
  if (!isDark) lightTime += std::min(frame, usualFrame);
}

void Pointers::OnInput(const InputEvent& event) {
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
      for (KeyPress* keys : std::vector(keyPresses)) {
        // Those before it may have removed it.
        if (std::ranges::count(keyPresses, keys) == 0) continue;
        keys->Release(event.key, event.kind == Kind::KeyUp);
      }
      return;
    case Kind::Text:
      return;
  }
}

int Pointers::Add(KeyPress& keys) {
  keyPresses.push_back(&keys);
  return nextKeyFinger++;
}

void Pointers::Remove(KeyPress& keys) { std::erase(keyPresses, &keys); }

KeyPress* Pointers::FindFor(Key key) const {
  KeyPress* topmost = nullptr;
  for (KeyPress* keys : keyPresses) {
    if (!keys->CanPress(key)) continue;
    if (!topmost || canvases.IsAbove(keys->Object(), topmost->Object())) topmost = keys;
  }
  return topmost;
}

void Pointers::OnKeyDown(Key key) {
  KeyPress* topmost = FindFor(key);
  const LastPress::Aim aim = AimAt(topmost);
  const bool isTooSoon = IsTooSoon(key);
  if (key == lastKey) lastKeyPress.GoOn(aim, lightTime);
  if (!topmost || isTooSoon) return;
  lastKey = key;
  lastKeyPress = {aim, LastPress::By::Key, lightTime};
  topmost->Press(key);
}

// Windows hear keys at once.
bool Pointers::IsTooSoon(Key key) const {
  const LastPress::Aim aim = AimAt(FindFor(key));
  return key == lastKey && aim.isInWorld && lastKeyPress.Forbids(aim, lightTime);
}

LastPress::Aim Pointers::AimAt(KeyPress* keys) {
  if (!keys) return {};
  LastPress::Aim aim = AimAt(&keys->Object());
  aim.isInWorld |= keys->isPatient;
  return aim;
}

LastPress::Aim Pointers::AimAt(SceneObject* element) {
  const auto* standIn = element ? element->Get<IStandIn>() : nullptr;
  if (standIn) return {standIn->StandsFor(), true};
  return {element, false};
}

Pointers::Held* Pointers::Find(int pointer) {
  auto found = std::ranges::find(fingers, pointer, &Held::pointer);
  return found == fingers.end() ? nullptr : &*found;
}

bool Pointers::Take(int pointer, Held& held) {
  Held* found = Find(pointer);
  if (!found) return false;
  held = *found;
  fingers.erase(fingers.begin() + (found - fingers.data()));
  return true;
}

PointerEvent Pointers::EventOf(const Held& held) const {
  PointerEvent event;
  event.pointer = held.pointer;
  event.position = held.position;
  event.pressPosition = held.start;
  if (held.dragging) event.dragged = held.draggable;
  return event;
}

void Pointers::Press(int pointer, Vector2 position) {
  Cancel(pointer);
  if (pointer < firstKeyFinger) {
    const bool isTooSoon = IsTooSoon(position);
    for (Tap& tap : latestTaps) {
      if (IsAt(tap, position)) tap.press.GoOn(AimOf(tap), lightTime);
    }
    if (isTooSoon) return;
  }
  SceneObject* hit = canvases.Hit(position);
  Held held;
  held.pointer = pointer;
  held.start = held.position = position;
  held.pressed = Nearest<IPointerDown, IPointerUp>(hit);
  held.clickable = NearestClickable(hit);
  held.aim = AimAt(held.clickable.Get());
  held.draggable = Nearest<IDragBegin, IDrag, IDragEnd>(hit);
  fingers.push_back(held);

  auto* typing = held.pressed ? held.pressed->Get<ITyping>() : nullptr;
  if (!input.IsTypingTo(typing)) input.TypeTo(nullptr);
  Send(held.pressed, &IPointerDown::OnPointerDown, EventOf(held));
}

void Pointers::Move(int pointer, Vector2 position) {
  Held* held = Find(pointer);
  if (!held || held->position == position) return;
  Vector2 movement = position - held->position;
  held->position = position;
  if (!held->dragging) {
    const bool losesTap = held->clickable && held->clickable != held->draggable;
    const float threshold = losesTap ? slipThreshold : dragThreshold;
    if (Distance(position, held->start) <= threshold * canvases.ScreenSize().y) return;
    if (!held->draggable || !held->draggable->IsActive()) return;
    held->dragging = true;
    BeginDrag(*held);
    // Whoever was told may have ended it.
    held = Find(pointer);
    if (!held || !held->dragging) return;
  }
  PointerEvent event = EventOf(*held);
  event.movement = movement;
  Send(held->draggable, &IDrag::OnDrag, event);
}

void Pointers::BeginDrag(Held held) {
  if (held.clickable != held.draggable) Find(held.pointer)->clickable = nullptr;
  if (held.pressed != held.draggable) {
    Find(held.pointer)->pressed = nullptr;
    Send(held.pressed, &IPointerUp::OnPointerUp, EventOf(held));
  }
  Send(held.draggable, &IDragBegin::OnDragBegin, EventOf(held));
}

void Pointers::Release(int pointer, Vector2 position) {
  Move(pointer, position);
  Held held;
  if (!Take(pointer, held)) return;
  // Who has tapped on nothing may mean what he runs past. A thing may go while it is pressed.
  if (pointer < firstKeyFinger && (held.clickable || held.aim.isInWorld)) {
    std::erase_if(latestTaps, [this](const Tap& each) { return each.press.IsOver(lightTime); });
    latestTaps.push_back({held.start, {held.aim, LastPress::By::Finger, lightTime}});
  }
  PointerEvent event = EventOf(held);
  SceneObject* hit = canvases.Hit(position);
  Ref<SceneObject> clicked = StillMeansIt(held, hit) ? held.clickable : Nearest<IPointerClick>(hit);
  // The dragged element lies under the finger itself, and must not be in the way of its target.
  Ref<SceneObject> target = held.dragging && held.draggable
                                ? Nearest<IDrop>(canvases.Hit(position, held.draggable.Get()))
                                : nullptr;

  Send(held.pressed, &IPointerUp::OnPointerUp, event);
  // Something else in the world may have taken the place of what was pressed.
  bool isClick = clicked && (held.aim.isInWorld || clicked == held.clickable) &&
                 AimAt(clicked.Get()).target == held.aim.target;
  // After a short drag that ends where the element already lies, it was a click after all.
  bool isMove = target && !IsIn(held.draggable, *target);
  if (isClick && !isMove) {
    Send(clicked, &IPointerClick::OnPointerClick, event);
  } else if (target && held.draggable && held.draggable->IsActive()) {
    Send(target, &IDrop::OnDrop, event);
  }
  if (held.dragging) Send(held.draggable, &IDragEnd::OnDragEnd, event);
}

// What falls beside a thing in the world moves its button from under a finger that rests.
bool Pointers::StillMeansIt(const Held& held, SceneObject* hit) const {
  if (!held.aim.isInWorld || !held.clickable || !held.clickable->IsActive()) return false;
  const bool rests = Distance(held.position, held.start) <= slipThreshold * canvases.ScreenSize().y;
  return rests && (!hit || AimAt(NearestClickable(hit)).isInWorld) &&
         AimAt(held.clickable.Get()).target == held.aim.target;
}

void Pointers::Cancel(int pointer) {
  Held held;
  if (!Take(pointer, held)) return;
  Send(held.pressed, &IPointerUp::OnPointerUp, EventOf(held));
  if (held.dragging) Send(held.draggable, &IDragEnd::OnDragEnd, EventOf(held));
}

void Pointers::Wheel(Vector2 position, float lines) {
  PointerEvent event;
  event.position = event.pressPosition = position;
  event.wheel = lines;
  Send<IWheel>(Nearest<IWheel>(canvases.Hit(position)), &IWheel::OnWheel, event);
}

bool Pointers::IsAt(const Tap& tap, Vector2 position) const {
  return Distance(position, tap.position) < sameSpot * canvases.ScreenSize().y;
}

LastPress::Aim Pointers::AimOf(const Tap& tap) const {
  return AimAt(NearestClickable(canvases.Hit(tap.position)));
}

// Fingers may be as near on two neighbours, so what counts is whether the first one's is still
// there.
bool Pointers::IsTooSoon(Vector2 position) const {
  const bool isSecondTap = std::ranges::any_of(latestTaps, [&](const Tap& tap) {
    return IsAt(tap, position) && tap.press.Forbids(AimOf(tap), lightTime);
  });
  if (isSecondTap) return true;
  const SceneObject* hit = canvases.Hit(position);
  const auto* question = hit ? hit->GetInParents<SeenFirst>() : nullptr;
  return question && !question->CanBeSeen();
}

void Pointers::OnDeactivating(SceneObject& object) {
  std::vector<Held> released;
  for (Held& held : fingers) {
    if (IsIn(held.pressed, object)) {
      released.push_back(held);
      held.pressed = nullptr;
    }
    if (IsIn(held.clickable, object)) held.clickable = nullptr;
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
