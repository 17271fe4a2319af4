// Play the sprites of one object that needs no controller: effects, icons, decorations. All stand
// still while the game is paused.
#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
class Image;
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace game {

using Frames = std::vector<engine::Ref<engine::Sprite>>;

// What becomes of it after the last frame: play on, show nothing, deactivate or destroy the object,
// keep the last frame.
ENGINE_ENUM(AnimationEnd, int, Loop, Stop, Disable, Destroy, Freeze);

// Plays a beginning once, then one of several animations, and an end. Looped, it draws another
// animation each time and never comes to the end.
class PrivateAnimator : public engine::Component {
 public:
  // From the beginning again.
  void Rebind();
  // For the animations that begin from now on.
  void SetSpeed(float newSpeed) { speed = newSpeed; }
  // Of each frame, in seconds.
  float FrameDurating() const { return 1 / static_cast<float>(FPS) / speed; }

  int FPS = 60;
  float speed = 1;
  AnimationEnd EndAction = AnimationEnd::Loop;
  Frames StartAnimation;
  std::vector<Frames> Animations;
  Frames EndAnimation;

  static void Describe(engine::Description<PrivateAnimator>& d);

 protected:
  void OnEnable() override { Rebind(); }
  virtual void SetSprite(engine::Ref<engine::Sprite> sprite) = 0;

 private:
  engine::Routine Animate();
  engine::Routine Play(const Frames* frames);
  void End();
};

class AnimatorSpriteRenderer : public PrivateAnimator {
 public:
  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  static void Describe(engine::Description<AnimatorSpriteRenderer>& d);

 protected:
  void SetSprite(engine::Ref<engine::Sprite> sprite) override;
};

class AnimatorImageUI : public PrivateAnimator {
 public:
  engine::Ref<engine::Image> Image;
  static void Describe(engine::Description<AnimatorImageUI>& d);

 protected:
  void SetSprite(engine::Ref<engine::Sprite> sprite) override;
};

// A plain row of frames. However long a frame of the game lasts, it shows each of them.
class PrivateAnimatorNoCulling : public engine::Component {
 public:
  void Rebind();

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  float FramesPerSec = 10;
  game::Frames Frames;
  // The first that is set counts; without any it goes on for ever.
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

// Keeps time, and stands still while nobody sees it. Two frames or fewer don't move.
class PrivateAnimatorOld : public engine::Component {
 public:
  void SetAnim(const Frames& sprites, int fps);

  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  int FramesPerSec = 10;
  game::Frames Frames;
  // As above, but stopping hides the sprite.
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
