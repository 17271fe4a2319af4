/*
 * Moves an icon between two screen positions while shrinking it to half its size, then destroys
 * its object.
 */
#include "game/quests/screens/FlyingReward.h"

#include <algorithm>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(FlyingReward);

void FlyingReward::Describe(engine::Description<FlyingReward>& d) {
  d.Needed("image", &FlyingReward::image).Field("duration", &FlyingReward::duration);
}

void FlyingReward::Fly(engine::Ref<engine::Sprite> sprite, engine::Vector2 from,
                       engine::Vector2 to) {
  image->SetSprite(sprite);
  start = from;
  end = to;
  Object().SetPosition(start);
}

// The icon starts slowly, and shrinks towards the end.
void FlyingReward::Update() {
  flown += Time().RealDelta();
  // Limited to 1, so a long frame can't carry the icon past its end.
  const float part = std::min(flown / duration, 1.0f);
  // With a duration of 0.7, part is 0.5 after 0.35 seconds: a quarter of the way is covered, and
  // the scale is 0.875.
  Object().SetPosition(start + (end - start) * (part * part));
  const float scale = 1 - 0.5f * part * part;
  Object().SetLocalScale({scale, scale});
  if (part >= 1) Object().Destroy();
}

}  // namespace game
