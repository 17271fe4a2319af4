/*
 * Gives each canvas test a fresh world with input, pointers and a canvas on a screen of 1000 x 500
 * pixels. Tests build elements with MakeRect or Make, and then act like a user. Each input event
 * is pushed and followed by one frame, so its effects can be checked as soon as the helper
 * returns.
 */
#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "tests/TestWorld.h"

namespace engine {

// A world with one canvas. One canvas unit is one screen pixel.
struct CanvasTest : testing::Test {
  // The members are initialized in this order, so the world must stay first: the others are
  // created in it.
  TestWorld world;
  Input& input = world.Add<Input>();
  Canvases& canvases = world.Add<Canvases>();
  PointerRouter& pointers = world.Add<PointerRouter>();
  Canvas& canvas = world.Make<Canvas>("canvas");

  CanvasTest() { canvases.SetScreenSize({1000, 500}); }

  // Creates an element. The rectangle is measured from the lower left corner of the parent, in the
  // parent's units.
  RectTransform& MakeRect(const Rect& rect, SceneObject* parent = nullptr,
                          std::string_view name = "element") {
    SceneObject& object = world.scene.Create(name, parent ? parent : &canvas.Object());
    auto& made = object.Add<RectTransform>();
    // With anchors and pivot in the parent's lower left corner, the anchored position is the
    // rectangle's lower left corner, and the size delta is its whole size.
    made.SetAnchors({0, 0}, {0, 0});
    made.SetPivot({0, 0});
    made.SetAnchoredPosition(rect.min);
    made.SetSizeDelta(rect.Size());
    return made;
  }
  template <class T>
  T& Make(const Rect& rect, SceneObject* parent = nullptr, std::string_view name = "element") {
    return MakeRect(rect, parent, name).Object().template Add<T>();
  }

  void Do(InputEvent::Kind kind, Vector2 position, int finger = InputEvent::mouse) {
    InputEvent event;
    event.kind = kind;
    event.position = position;
    event.finger = finger;
    input.Push(event);
    world.Frame(TestWorld::frameLength);
  }
  void Press(Vector2 position) { Do(InputEvent::Kind::FingerDown, position); }
  void Move(Vector2 position) { Do(InputEvent::Kind::FingerMove, position); }
  void Release(Vector2 position) { Do(InputEvent::Kind::FingerUp, position); }
  // Takes two frames, because press and release each run their own.
  void Tap(Vector2 position) {
    Press(position);
    Release(position);
  }
  void Turn(Vector2 position, float lines) {
    InputEvent event;
    event.kind = InputEvent::Kind::Wheel;
    event.position = position;
    event.wheel.y = lines;
    input.Push(event);
    world.Frame(TestWorld::frameLength);
  }
  // Sends a single event. The key counts as held until a call with down = false.
  void Hold(Key key, bool down = true, bool repeated = false) {
    InputEvent event;
    event.kind = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp;
    event.key = key;
    event.repeated = repeated;
    input.Push(event);
    world.Frame(TestWorld::frameLength);
  }
  void Type(std::string text) {
    InputEvent event;
    event.kind = InputEvent::Kind::Text;
    event.text = std::move(text);
    input.Push(event);
    world.Frame(TestWorld::frameLength);
  }
};

}  // namespace engine
