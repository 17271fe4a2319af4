/*
 * Keeps the enabled cameras in RenderSystem's list, in the order of enabling, and works out from
 * halfHeight, the screen's size and the object's drawn position what a camera shows.
 */
#include "engine/graphics/Camera.h"

#include "engine/content/Describe.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(Camera);

void Camera::Describe(Description<Camera>& description) {
  description.Field("halfHeight", &Camera::halfHeight).Field("background", &Camera::background);
}

Camera* Camera::Main() {
  auto* renderSystem = engine::World::Current().Find<RenderSystem>();
  return renderSystem && !renderSystem->cameras.empty() ? renderSystem->cameras.front() : nullptr;
}

void Camera::OnEnable() { World().Get<RenderSystem>().cameras.push_back(this); }
void Camera::OnDisable() { std::erase(World().Get<RenderSystem>().cameras, this); }

float Camera::Aspect() const {
  Vector2 size = World().Get<RenderSystem>().ScreenSize();
  return size.x / size.y;
}

Rect Camera::View() const {
  return Rect::FromCenter(Object().DrawnPosition(), {2 * halfHeight * Aspect(), 2 * halfHeight});
}

// With halfHeight 90 and a screen of 1280 x 720, scale is 4. A camera at (10, 0) gets the origin
// (600, 360), so its own position lands on (640, 360), the middle.
Transform2D Camera::WorldToScreen() const {
  Vector2 size = World().Get<RenderSystem>().ScreenSize();
  float scale = size.y / (2 * halfHeight);
  Vector2 center = Object().DrawnPosition();
  return {{scale, 0}, {0, scale}, size * 0.5f - center * scale};
}

}  // namespace engine
