// Play the sprites of one object that needs no controller: effects, icons, decorations. All stand
// still while the game is paused.
#pragma once

#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {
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

}  // namespace game
