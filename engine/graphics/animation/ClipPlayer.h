#pragma once

#include "engine/graphics/animation/Animated.h"
#include "engine/graphics/animation/SpriteClip.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace engine {

// Plays a clip on the sprite or image of its object, such as a flame or water. For figures, which
// change between many clips, there is Animator.
class ClipPlayer : public Component {
 public:
  // Starts this clip instead of the current one.
  void Play(Ref<SpriteClip> newClip);
  Ref<SpriteClip> Clip() const { return clip; }

  float speed = 1;
  AnimationClock clock = AnimationClock::Game;
  // Begins a looping clip at a random point, so that several flames don't flicker in step.
  bool startsAnywhere = false;

  // If true, nothing is shown after the end of the clip. Otherwise its last frame stays.
  bool vanishesAtEnd = false;

  // Raised when a clip that doesn't loop has ended.
  Event<> Ended;
  // Raised at each event of the clip, with the event's name.
  Event<const std::string&> EventReached;

  static void Describe(Description<ClipPlayer>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Restart();
  void Advance();

  Ref<SpriteClip> clip;
  double time = 0;
  double eventsRaisedUntil = 0;
  bool ended = false;
};

}  // namespace engine
