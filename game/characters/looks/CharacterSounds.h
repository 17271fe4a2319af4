// The sounds of a character that is hurt, dies or walks. They sit on it or below.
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

// Lets something happen only when the last time is long enough ago, in real time: ten hits in one
// moment give one cry.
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

// What one hears where a blow lands: the body that is struck, and the weapon of who strikes from
// close by. A heavy blow sounds deeper.
class BlowSounds : public engine::Component {
 public:
  BlowSounds() { throttle.delay = 0.1f; }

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

// When the dead body comes to lie on the ground.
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

// Ground that sounds under the feet.
class ISoundTile {
 public:
  virtual ~ISoundTile() = default;
  // One of its steps, none when it has no sound.
  virtual engine::Ref<engine::AudioClip> TryGetAudioClip() const = 0;
};

// Footsteps: the walking animation calls it at each step, and what lies below gives the sound.
class PlaySoundOnWalk : public engine::Component {
 public:
  engine::Ref<engine::Collider> collider;

  void TryPlaySound();

  static void Describe(engine::Description<PlaySoundOnWalk>& d);

 protected:
  void Awake() override;

 private:
  float offset = 0.5f;     // below the feet, where it begins to look for ground
  float distance = 1;      // how far down it looks
  engine::Vector2 center;  // where it looks, as its object sees it
};

}  // namespace game
