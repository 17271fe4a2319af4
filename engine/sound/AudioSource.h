#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {

class AudioClip;
class AudioGroup;

// Plays sounds. Its settings can change while it plays. Deactivating its object silences it.
class AudioSource : public Component {
 public:
  Ref<AudioClip> clip;
  float volume = 1;
  float pitch = 1;  // 2 is an octave higher, and twice as fast
  bool loop = false;
  Ref<AudioGroup> output;
  // Heard from where its object is: by the AudioListener, at full volume up to the near distance
  // and not at all from the far one.
  bool positional = false;
  float nearDistance = 120;
  float farDistance = 420;

  // Its clip, from the start.
  void Play();
  // Its clip or another, once, over whatever it plays already.
  void PlayOneShot();
  void PlayOneShot(Ref<AudioClip> other, float scale = 1);
  // Also all one-shots.
  void Stop();
  // True while everything is paused, too.
  bool IsPlaying() const;

  static void Describe(Description<AudioSource>& source);

 protected:
  void OnDisable() override { Stop(); }
};

// The ear that positional sources are heard by; the one that was enabled last counts. Without
// any, they are heard as if they were near.
class AudioListener : public Component {
 public:
  static void Describe(Description<AudioListener>&) {}

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
