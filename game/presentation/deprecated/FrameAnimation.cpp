/*
 * Turns elapsed time into a frame index for animations whose frames all last equally long.
 */
#include "game/presentation/deprecated/FrameAnimation.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"

namespace game {

ENGINE_CLASS(FrameAnimation);
ENGINE_CLASS(FrameAnimationGroup);

int FrameAnimation::FrameAt(float seconds, float speed) const {
  // At 10 fps and speed 2 a frame lasts 0.05 seconds, so 0.12 seconds give 2.4, which is cut to
  // frame 2.
  float frameDuration = 1 / static_cast<float>(fps) / speed;
  return static_cast<int>(seconds / frameDuration);
}

void FrameAnimation::Describe(engine::Description<FrameAnimation>& d) {
  d.Field("fps", &FrameAnimation::fps).Field("frames", &FrameAnimation::frames);
}

void FrameAnimationGroup::Describe(engine::Description<FrameAnimationGroup>& d) {
  d.Base<Group<engine::Ref<FrameAnimation>>>();
}

}  // namespace game
