/*
 * Turns input into camera movement and zoom, once per Update. Keys and touches move this
 * component's object, while the wheel and a two-finger pinch change halfHeight through Zoom, which
 * keeps it in range. Only the dragging by touch needs memory between frames: touchStart and
 * touched.
 */
#include "game/presentation/deprecated/CameraMover.h"

#include "engine/content/Describe.h"
#include "engine/device/Input.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(CameraMover);

namespace {

constexpr float smallestView = 20;
constexpr float largestView = 200;
constexpr float wheelZoom = 5;
// How much smaller halfHeight becomes for each pixel that two fingers move apart.
constexpr float touchZoom = 0.02f;

}  // namespace

void CameraMover::Update() {
  const auto& input = World().Get<engine::Input>();
  // Only the sign of the wheel counts, so fast scrolling zooms no more per Update than slow
  // scrolling.
  if (input.Wheel() != 0) Zoom(input.Wheel() > 0 ? wheelZoom : -wheelZoom);
  MoveByKeys();
  MoveByPointer();
  auto touches = input.Touches();
  if (touches.size() == 2) {
    engine::Vector2 apart = touches[1].position - touches[0].position;
    // Subtracting this frame's movement gives the earlier distance. If the fingers were 150 pixels
    // apart and are now 200, halfHeight shrinks by 50 * 0.02 = 1.
    engine::Vector2 before = apart - (touches[1].movement - touches[0].movement);
    Zoom((apart.Length() - before.Length()) * touchZoom);
  }
}

void CameraMover::Zoom(float closer) {
  Camera->halfHeight = std::clamp(Camera->halfHeight - closer, smallestView, largestView);
}

void CameraMover::MoveByKeys() {
  const auto& input = World().Get<engine::Input>();
  auto way = [&](engine::Key forward, engine::Key back) {
    // If both keys are held, the forward key wins.
    return input.IsHeld(forward) ? 1.0f : input.IsHeld(back) ? -1.0f : 0.0f;
  };
  engine::Vector2 direction{way(engine::Key::Right, engine::Key::Left),
                            way(engine::Key::Up, engine::Key::Down)};
  // The speed grows with the view: at halfHeight 90 the camera moves 90 units per second along an
  // axis.
  Object().SetPosition(Object().Position() + direction * (Camera->halfHeight * Time().Delta()));
}

void CameraMover::MoveByPointer() {
  const auto& input = World().Get<engine::Input>();
  bool touches = !input.Touches().empty();
  engine::Vector2 point = Camera->ScreenToWorld(input.PointerPosition());
  if (touches && !touched) touchStart = point;
  // If the touch began at x = 10 and the finger is now over 14, the object moves by -4, which
  // brings 10 back under the finger. So touchStart stays valid for the whole touch.
  if (touches) Object().SetPosition(Object().Position() + touchStart - point);
  touched = touches;
}

void CameraMover::Describe(engine::Description<CameraMover>& d) {
  d.Needed("Camera", &CameraMover::Camera);
}

}  // namespace game
