/*
 * Slides an object to the right in its parent's space and sends it back to x = 0 once it has
 * passed the length. Start has to come first, since it records the height and, unless lengthType
 * is Custom, measures the sprite.
 */
#include "game/presentation/scenery/MovingClounds.h"

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(MovingClounds);

void MovingClounds::Start() {
  startY = Object().LocalPosition().y;
  if (lengthType == SpriteLengthType::Custom) return;
  const auto* sprite = Object().Get<engine::SpriteRenderer>();
  // Without a sprite the length is 0, so with a positive Speed every update begins at 0 again.
  length = sprite ? sprite->WorldBounds().Width() : 0;
}

void MovingClounds::Update() {
  posX += Time().Delta() * Speed;
  Object().SetLocalPosition({posX, startY});
  if (posX > length) posX = 0;
}

void MovingClounds::Describe(engine::Description<MovingClounds>& d) {
  d.Field("Speed", &MovingClounds::Speed)
      .Field("lengthType", &MovingClounds::lengthType)
      .Field("length", &MovingClounds::length);
}

}  // namespace game
