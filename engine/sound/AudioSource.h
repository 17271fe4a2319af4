#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

class AudioClip;
class AudioGroup;

// Plays sounds. Its settings can be changed while it plays. When its object is deactivated, the
// sounds stop.
class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  float volume = 1;
  float pitch = 1;  // 2 is an octave higher, and twice as fast
  bool loop = false;
  Ref<AudioGroup> output;
  // Whether the volume depends on where the object is. The AudioListener hears the source at full
  // volume up to nearDistance, and not at all from farDistance on.
  bool positional = false;
  float nearDistance = 120;
  float farDistance = 420;

  // Plays the clip from its start. Stops the sound of an earlier call of Play, but no one-shots.
  void Play();
  // Plays a sound once: the source's own clip or another one. Sounds that are already playing go
  // on.
  void PlayOneShot();
  void PlayOneShot(Ref<AudioClip> other, float scale = 1);
  // Stops everything that this source plays, one-shots included.
  void Stop();
  // Also true while all sounds are paused.
  bool IsPlaying() const;

  static void Describe(Description<AudioSource>& source);

 protected:
  void OnDisable() override { Stop(); }
};

// The point from which positional sources are heard. If there are several, the one that was enabled
// last counts. If there is none, positional sources are heard at full volume.
class AudioListener : public Component {
 public:
  static void Describe(Description<AudioListener>&) {}

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
