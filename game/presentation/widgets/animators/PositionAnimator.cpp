/*
 * Puts an object at its start position when enabled, then moves it a share of the remaining way to
 * the end position in each update.
 */
#include "game/presentation/widgets/animators/PositionAnimator.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(PositionAnimator);

void PositionAnimator::Describe(engine::Description<PositionAnimator>& d) {
  d.Field("startPosition", &PositionAnimator::startPosition)
      .Field("endPosition", &PositionAnimator::endPosition)
      .Field("speed", &PositionAnimator::speed)
      .Field("timeScale", &PositionAnimator::timeScale);
}

void PositionAnimator::OnEnable() { Object().SetLocalPosition(startPosition); }

void PositionAnimator::Update() {
  // With speed 5, a frame of 0.02 seconds gives a share of 0.1. A frame of 0.3 seconds gives 1.5,
  // which is cut to 1 so that the object doesn't overshoot the end.
  float share = std::clamp(speed * GetDeltaTime(timeScale), 0.0f, 1.0f);
  Object().SetLocalPosition(Lerp(Object().LocalPosition(), endPosition, share));
}

}  // namespace game
