#pragma once

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/picture/animation/Animated.h"
#include "engine/picture/animation/SpriteClip.h"

namespace engine {

// Plays one clip after the other on its object's sprite or image: flames, water, things that turn.
// For what has states and moves between them there is Animator.
class ClipPlayer : public Component {
 public:
  // From its first frame.
  void Play(Ref<SpriteClip> newClip);
  Ref<SpriteClip> Clip() const { return clip; }

  float speed = 1;
  AnimationClock clock = AnimationClock::Game;
  // Begins in the middle of a loop, so that equal things don't move in step.
  bool startsAnywhere = false;

  // Then its last frame doesn't stay.
  bool vanishesAtEnd = false;

  // A clip that doesn't loop came to its end.
  Event<> Ended;
  // An event of the clip, by its name.
  Event<const std::string&> Told;

  static void Describe(Description<ClipPlayer>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Restart();
  void Advance();

  Ref<SpriteClip> clip;
  double time = 0;
  double toldUntil = 0;
  bool ended = false;
};

}  // namespace engine
