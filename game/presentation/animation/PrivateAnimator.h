// Plays short animations on effects, icons and decorations. An animation is a plain list of
// sprites, so no animator controller is needed. The animations stand still while the game is
// paused.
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

// What happens after the last sprite: play again, show nothing, deactivate the object, destroy it,
// or keep the last sprite.
ENGINE_ENUM(AnimationEnd, int, Loop, Stop, Disable, Destroy, Freeze);

// Plays StartAnimation once, then an animation that is chosen at random from Animations, then
// EndAnimation. If EndAction is Loop, the random choice is repeated without end, and EndAnimation
// is never played.
class PrivateAnimator : public engine::Component {
 public:
  // Starts over with StartAnimation.
  void Rebind();
  // The new speed applies only when the next animation begins.
  void SetSpeed(float newSpeed) { speed = newSpeed; }
  // How long each sprite is shown, in seconds.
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
