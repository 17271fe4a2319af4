/*
 * Plays lists of sprites in two ways. PrivateAnimatorNoCulling counts towards the next frame and
 * advances by one at a time, while PrivateAnimatorOld computes the frame from the total elapsed
 * time and so can skip some. Both check their end flags once the list is used up, and otherwise
 * begin again.
 */
#include "game/presentation/deprecated/PrivateAnimators.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(AnimatorImageUI);
ENGINE_CLASS(PrivateAnimatorNoCulling);
ENGINE_CLASS(PrivateAnimatorOld);

void AnimatorImageUI::SetSprite(engine::Ref<engine::Sprite> sprite) { Image->SetSprite(sprite); }

void AnimatorImageUI::Describe(engine::Description<AnimatorImageUI>& d) {
  d.Base<PrivateAnimator>().Needed("Image", &AnimatorImageUI::Image);
}

void PrivateAnimatorNoCulling::Start() { Show(0); }

// Clears StopInTheEnd for good, so the next run goes on to the other end flags or loops. Leaves
// the enabled state as it is.
void PrivateAnimatorNoCulling::Rebind() {
  StopInTheEnd = false;
  Show(0);
}

void PrivateAnimatorNoCulling::Show(std::size_t frame) {
  if (frame < Frames.size()) SpriteRenderer->SetSprite(Frames[frame]);
  // FrameToShow is the frame after the visible one. It may equal the size of the list, which tells
  // Update that the end is reached.
  FrameToShow = frame + 1;
  Timer = 0;
}

void PrivateAnimatorNoCulling::Update() {
  // Timer counts frames, not seconds: at 10 frames per second, an update of 0.016 s adds 0.16, so
  // the seventh update passes 1.
  Timer += Time().Delta() * FramesPerSec;
  if (Timer <= 1) return;
  if (FrameToShow >= Frames.size()) {
    // Reset before the flags are checked, so that a component enabled again later continues with
    // the first frame.
    FrameToShow = 0;
    if (StopInTheEnd) return SetEnabled(false);
    if (DisableInTheEnd) {
      // Doesn't return, so the first frame is already set when the object is activated again.
      Object().SetActive(false);
    } else if (DestroyOnEnd) {
      return Object().Destroy();
    }
  }
  Show(FrameToShow);
}

void PrivateAnimatorNoCulling::Describe(engine::Description<PrivateAnimatorNoCulling>& d) {
  d.Needed("SpriteRenderer", &PrivateAnimatorNoCulling::SpriteRenderer)
      .Field("FramesPerSec", &PrivateAnimatorNoCulling::FramesPerSec)
      .Field("Frames", &PrivateAnimatorNoCulling::Frames)
      .Field("StopInTheEnd", &PrivateAnimatorNoCulling::StopInTheEnd)
      .Field("DisableInTheEnd", &PrivateAnimatorNoCulling::DisableInTheEnd)
      .Field("DestroyOnEnd", &PrivateAnimatorNoCulling::DestroyOnEnd)
      .Method("Rebind", &PrivateAnimatorNoCulling::Rebind);
}

void PrivateAnimatorOld::Start() { SetAnim(Frames, FramesPerSec); }

void PrivateAnimatorOld::SetAnim(const game::Frames& sprites, int fps) {
  if (sprites.empty()) return;
  Frames = sprites;
  FramesPerSec = fps;
  SpriteRenderer->SetSprite(Frames[0]);
  // A disabled component gets no Update, so a short list stays on the sprite set above.
  SetEnabled(Frames.size() > 2);
}

void PrivateAnimatorOld::Update() {
  if (!Animate) return;
  Timer += Time().Delta();
  // Rounds down: 0.37 s at 10 frames per second gives index 3. An empty list counts as finished at
  // once.
  auto index = static_cast<std::size_t>(Timer * static_cast<float>(FramesPerSec));
  if (index >= Frames.size()) {
    index = 0;
    Timer = 0;
    if (StopInTheEnd) return SpriteRenderer->SetEnabled(false);
    if (DisableInTheEnd) {
      Object().SetActive(false);
    } else if (DestroyOnEnd) {
      return Object().Destroy();
    }
  }
  if (!Frames.empty()) SpriteRenderer->SetSprite(Frames[index]);
}

void PrivateAnimatorOld::Describe(engine::Description<PrivateAnimatorOld>& d) {
  d.Needed("SpriteRenderer", &PrivateAnimatorOld::SpriteRenderer)
      .Field("FramesPerSec", &PrivateAnimatorOld::FramesPerSec)
      .Field("Frames", &PrivateAnimatorOld::Frames)
      .Field("StopInTheEnd", &PrivateAnimatorOld::StopInTheEnd)
      .Field("DisableInTheEnd", &PrivateAnimatorOld::DisableInTheEnd)
      .Field("DestroyOnEnd", &PrivateAnimatorOld::DestroyOnEnd);
}

}  // namespace game
