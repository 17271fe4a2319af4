/*
 * Plays a single clip on the object's sprite while the component is enabled. Enabling and Play
 * both go through Restart, which sets the time and shows the first picture. Advance then moves the
 * time on in each frame, shows the sprite, and raises the events last.
 */
#include "engine/graphics/animation/ClipPlayer.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(ClipPlayer);

void ClipPlayer::Describe(Description<ClipPlayer>& description) {
  description.Field("clip", &ClipPlayer::clip)
      .Field("speed", &ClipPlayer::speed)
      .Field("clock", &ClipPlayer::clock)
      .Field("startsAnywhere", &ClipPlayer::startsAnywhere)
      .Field("vanishesAtEnd", &ClipPlayer::vanishesAtEnd)
      .Method("Play", &ClipPlayer::Play)
      .Event("Ended", &ClipPlayer::Ended);
}

void ClipPlayer::OnEnable() {
  World().Animate.Add(this, &ClipPlayer::Advance);
  Restart();
}

void ClipPlayer::OnDisable() { World().Animate.Remove(this, &ClipPlayer::Advance); }

void ClipPlayer::Play(Ref<SpriteClip> newClip) {
  clip = newClip;
  Restart();
}

void ClipPlayer::Restart() {
  // Without a clip, the player counts as ended, so Advance does nothing and Ended isn't raised.
  ended = !clip;
  if (ended) return;
  // A clip that doesn't loop has to start at 0, or its beginning would be lost.
  bool anywhere = startsAnywhere && clip->loop;
  time = anywhere ? SharedRandom().Range(0.0f, clip->Length()) : 0;
  // Begin before 0, so that events of the first frame are raised, too.
  eventsRaisedUntil = anywhere ? time : -1;
  if (auto* shown = Object().Get<IShowsSprite>()) shown->SetSprite(clip->SpriteAt(time));
}

void ClipPlayer::Advance() {
  if (ended || !clip) return;
  const Clock& clocks = Time();
  time += (clock == AnimationClock::Real ? clocks.RealDelta() : clocks.Delta()) * speed;
  ended = !clip->loop && time >= clip->Length();
  if (auto* shown = Object().Get<IShowsSprite>()) {
    shown->SetSprite(ended && vanishesAtEnd ? nullptr : clip->SpriteAt(time));
  }
  // A handler below may call Play, which resets the state of the player. So the end is remembered
  // in a copy, and the names and eventsRaisedUntil are settled before the first handler runs.
  bool endsNow = ended;
  auto names = clip->EventsBetween(eventsRaisedUntil, time);
  eventsRaisedUntil = time;
  for (const std::string& name : names) EventReached(name);
  if (endsNow) Ended();
}

}  // namespace engine
