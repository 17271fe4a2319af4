/*
 * Places a background layer each frame at its start position plus a share of the camera's
 * position, so it seems to lag behind the camera. Initialize must come first: it supplies the
 * camera and records the start position and the length, and LateUpdate does nothing until then.
 * Repeat changes the stored start position, not the object, so a jump shows in the next frame's
 * placement.
 */
#include "game/presentation/deprecated/Parallax.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(Parallax);
ENGINE_CLASS(ParallaxXY);

namespace {

// Returns 0 for a layer without a sprite, so that Repeat never moves this layer.
float WidthOfSprite(const engine::Component& layer) {
  const auto* sprite = layer.Object().Get<engine::SpriteRenderer>();
  return sprite ? sprite->WorldBounds().Width() : 0;
}

// Moves the layer on by `length` when the camera has moved past the layer by more than `length`.
void Repeat(float& start, float length, float cameraX, float parallaxEffect) {
  // The layer stands at cameraX * parallaxEffect + start, so the camera is ahead of it by passed -
  // start. With effect 0.5, start 0 and length 20, a camera at 42 gives passed 21, and start
  // becomes 20. One call shifts by one length at most.
  float passed = cameraX * (1 - parallaxEffect);
  if (passed > start + length) {
    start += length;
  } else if (passed < start - length) {
    start -= length;
  }
}

}  // namespace

void Parallax::Initialize(const engine::SceneObject& camera) {
  cameraTransform = &camera;
  startPos = Object().Position().x;
  // A length that isn't Auto is given in the object's own units and is scaled here in place, so a
  // second call would scale it again.
  length =
      lengthType == SpriteLengthType::Auto ? WidthOfSprite(*this) : length * Object().Scale().x;
}

void Parallax::LateUpdate() {
  if (!cameraTransform) return;
  float cameraX = cameraTransform->Position().x;
  Object().SetPosition({cameraX * parallaxEffect + startPos, Object().Position().y});
  if (!DoNotRepeat) Repeat(startPos, length, cameraX, parallaxEffect);
}

void Parallax::Describe(engine::Description<Parallax>& d) {
  d.Field("parallaxEffect", &Parallax::parallaxEffect)
      .Field("lengthType", &Parallax::lengthType)
      .Field("length", &Parallax::length)
      .Field("DoNotRepeat", &Parallax::DoNotRepeat);
}

void ParallaxXY::Initialize(const engine::SceneObject& camera) {
  cameraTransform = &camera;
  startPos = Object().Position();
  lengthX = WidthOfSprite(*this);
}

void ParallaxXY::LateUpdate() {
  if (!cameraTransform) return;
  engine::Vector2 camera = cameraTransform->Position();
  // Vertically, the distance to the camera shrinks by the effect: with effect 0.25, start 8 and
  // camera 4, y is 4 + 4 * 0.75 = 7.
  Object().SetPosition({camera.x * parallaxEffect + startPos.x,
                        camera.y + (startPos.y - camera.y) * (1 - parallaxEffect)});
  Repeat(startPos.x, lengthX, camera.x, parallaxEffect);
}

void ParallaxXY::Describe(engine::Description<ParallaxXY>& d) {
  d.Field("parallaxEffect", &ParallaxXY::parallaxEffect);
}

}  // namespace game
