#pragma once

#include "game/presentation/animation/PrivateAnimator.h"

namespace engine {
class Image;
}

namespace game {

// Plays the animations of a PrivateAnimator on an image.
class AnimatorImageUI : public PrivateAnimator {
 public:
  engine::Ref<engine::Image> Image;
  static void Describe(engine::Description<AnimatorImageUI>& d);

 protected:
  void SetSprite(engine::Ref<engine::Sprite> sprite) override;
};

// Plays a list of frames on a sprite. Shows every frame, even if the game runs slowly. The
// animation then takes longer.
class PrivateAnimatorNoCulling : public engine::Component {
 public:
  void Rebind();

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  float FramesPerSec = 10;
  game::Frames Frames;
  // What happens after the last frame: StopInTheEnd keeps showing it, DisableInTheEnd deactivates
  // the object, DestroyOnEnd destroys the object. If several are true, the one that is declared
  // first counts. If none is true, the animation begins again.
  bool StopInTheEnd = false;
  bool DisableInTheEnd = false;
  bool DestroyOnEnd = false;

  static void Describe(engine::Description<PrivateAnimatorNoCulling>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  void Show(std::size_t frame);

  float Timer = 0;
  std::size_t FrameToShow = 0;
};

// Plays a list of frames on a sprite. Skips frames if the game runs slowly, and stands still while
// the sprite is out of view. If there are only one or two frames, only the first is shown.
class PrivateAnimatorOld : public engine::Component {
 public:
  void SetAnim(const Frames& sprites, int fps);

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  int FramesPerSec = 10;
  game::Frames Frames;
  // What happens after the last frame: StopInTheEnd hides the sprite, DisableInTheEnd deactivates
  // the object, DestroyOnEnd destroys the object. If several are true, the one that is declared
  // first counts. If none is true, the animation begins again.
  bool StopInTheEnd = false;
  bool DisableInTheEnd = false;
  bool DestroyOnEnd = false;

  static void Describe(engine::Description<PrivateAnimatorOld>& d);

 protected:
  void Start() override;
  void Update() override;
  void OnVisible() override { Animate = true; }
  void OnInvisible() override { Animate = false; }

 private:
  float Timer = 0;
  bool Animate = true;
};

}  // namespace game
