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

// Plays one row of frames on a sprite. Shows every frame, even when the game runs too slowly for
// that: then the animation takes longer.
class PrivateAnimatorNoCulling : public engine::Component {
 public:
  void Rebind();

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  float FramesPerSec = 10;
  game::Frames Frames;
  // What happens after the last frame. Only the first of these that is true counts. When none is,
  // the animation starts anew.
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

// Plays one row of frames on a sprite. Skips frames when the game runs too slowly, and stands still
// while the sprite is out of sight. A row of one or two frames shows only its first.
class PrivateAnimatorOld : public engine::Component {
 public:
  void SetAnim(const Frames& sprites, int fps);

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  int FramesPerSec = 10;
  game::Frames Frames;
  // As in PrivateAnimatorNoCulling, but StopInTheEnd also hides the sprite.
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
