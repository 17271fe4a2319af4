/*
 * Moves background layers by a share of the camera's position, and shifts a layer's start by whole
 * lengths so that it keeps up with the camera. Initialize has to come first: it stores the camera,
 * the start and the length, and until then LateUpdate does nothing. MovingClounds needs no camera
 * and drifts at its own Speed.
 */
#include "game/presentation/scenery/Parallax.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Parallax);
ENGINE_CLASS(ParallaxXY);
ENGINE_CLASS(MovingClounds);

namespace {

// 0 without a sprite: then nothing repeats.
float WidthOfSprite(const engine::Component& layer) {
  const auto* sprite = layer.Object().Get<engine::SpriteRenderer>();
  return sprite ? sprite->WorldBounds().Width() : 0;
}

// Puts the start of a layer on by one length when the camera has left it behind.
void Repeat(float& start, float length, float cameraX, float parallaxEffect) {
  // How far the camera has moved relative to the layer. With parallaxEffect 0.8, length 20 and
  // start 0, a camera at 101 gives 20.2, so the start becomes 20. The layer shows this at the next
  // LateUpdate, because Repeat runs after SetPosition.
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
  // A custom length is unscaled and is converted in place (10 at scale 2 becomes 20), so
  // Initialize must run only once.
  length =
      lengthType == SpriteLengthType::Auto ? WidthOfSprite(*this) : length * Object().Scale().x;
}

void Parallax::LateUpdate() {
  if (!cameraTransform) return;
  float cameraX = cameraTransform->Position().x;
  Object().SetPosition({cameraX * parallaxEffect + startPos, Object().Position().y});
  if (!DoNotRepeat) Repeat(startPos, length, cameraX, parallaxEffect);
}

void ParallaxXY::Initialize(const engine::SceneObject& camera) {
  cameraTransform = &camera;
  startPos = Object().Position();
  lengthX = WidthOfSprite(*this);
}

void ParallaxXY::LateUpdate() {
  if (!cameraTransform) return;
  engine::Vector2 camera = cameraTransform->Position();
  // An effect of 1 gives the camera's height, and 0 the layer's own. With 0.5, a start of 10 and a
  // camera at 4, the layer is at 7.
  Object().SetPosition({camera.x * parallaxEffect + startPos.x,
                        camera.y + (startPos.y - camera.y) * (1 - parallaxEffect)});
  Repeat(startPos.x, lengthX, camera.x, parallaxEffect);
}

void MovingClounds::Start() {
  startY = Object().LocalPosition().y;
  if (lengthType == SpriteLengthType::Auto) length = WidthOfSprite(*this);
}

void MovingClounds::Update() {
  posX += Time().Delta() * Speed;
  Object().SetLocalPosition({posX, startY});
  if (posX > length) posX = 0;
}

void Parallax::Describe(engine::Description<Parallax>& d) {
  d.Field("parallaxEffect", &Parallax::parallaxEffect)
      .Field("lengthType", &Parallax::lengthType)
      .Field("length", &Parallax::length)
      .Field("DoNotRepeat", &Parallax::DoNotRepeat);
}

void ParallaxXY::Describe(engine::Description<ParallaxXY>& d) {
  d.Field("parallaxEffect", &ParallaxXY::parallaxEffect);
}

void MovingClounds::Describe(engine::Description<MovingClounds>& d) {
  d.Field("Speed", &MovingClounds::Speed)
      .Field("lengthType", &MovingClounds::lengthType)
      .Field("length", &MovingClounds::length);
}

}  // namespace game
