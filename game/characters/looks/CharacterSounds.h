// The sounds of a character that is hurt, dies or walks. These components belong on the character's
// object or below it.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/presentation/sound/SoundPlayers.h"

namespace engine {
class AudioSource;
class Body;
class Collider;
}  // namespace engine

namespace game {

struct HitResult;

// Limits how often a sound plays: after each sound there is a pause, measured in real time. So ten
// hits at the same moment cause only one cry.
class SoundThrottle {
 public:
  float delay = 0.2f;  // seconds

  bool TryPass(const engine::Clock& clock);

 private:
  double lastPlayedIn = 0;
};

class PlaySoundOnDamageTaken : public engine::Component {
 public:
  static void Describe(engine::Description<PlaySoundOnDamageTaken>& d);

 protected:
  void Awake() override;

 private:
  void OnDamageTaken(const HitResult& hit);
  float Delay() const { return throttle.delay; }
  void SetDelay(float delay) { throttle.delay = delay; }

  std::vector<engine::Ref<engine::AudioSource>> sounds;
  SoundThrottle throttle;
};

// The sounds of a hit: one for the body that is hit, and one for the weapon if the attacker is
// close. Heavy hits sound deeper.
class BlowSounds : public engine::Component {
 public:
  BlowSounds() { throttle.delay = 0.1f; }

  // Plays the sound of a body that is hit, without that of a weapon. Damage that comes from no
  // attack plays no sound by itself, so that choking doesn't sound like a blow. Whatever falls on
  // the hero therefore has to call this function.
  void PlayBody(bool heavy = false);

  static void Describe(engine::Description<BlowSounds>& d);

 protected:
  void Awake() override;

 private:
  void OnDamageTaken(const HitResult& hit);

  engine::Ref<SoundGroup> body;
  engine::Ref<SoundGroup> heavyBody;
  engine::Ref<SoundGroup> weapon;
  SoundThrottle throttle;
};

class PlaySoundOnDeath : public engine::Component {
 public:
  static void Describe(engine::Description<PlaySoundOnDeath>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath();

  engine::Ref<engine::AudioSource> sound;
};

// Plays a sound when the dead body has landed on the ground.
class PlaySoundOnDeathGrounded : public engine::Component {
 public:
  static void Describe(engine::Description<PlaySoundOnDeathGrounded>& d);

 protected:
  void Awake() override;

 private:
  void OnDeath();
  engine::Routine PlayOnGround();

  engine::Ref<engine::AudioSource> sound;
};

// Implemented by tiles of the ground that have a sound for footsteps.
class ISoundTile {
 public:
  virtual ~ISoundTile() = default;
  // Returns the sound of a footstep, or null if the tile has none.
  virtual engine::Ref<engine::AudioClip> TryGetAudioClip() const = 0;
};

// Footsteps. The walking animation calls TryPlaySound at each step, and the tile below the feet
// decides which sound plays.
class PlaySoundOnWalk : public engine::Component {
 public:
  engine::Ref<engine::Collider> collider;

  void TryPlaySound();

  static void Describe(engine::Description<PlaySoundOnWalk>& d);

 protected:
  void Awake() override;

 private:
  float offset = 0.5f;     // distance below the feet at which the search for ground begins
  float distance = 1;      // how far down to search
  engine::Vector2 center;  // the start of the search, in local coordinates
};

}  // namespace game
