/*
 * Passes the wishes of sources and listeners on to the AudioSystem of their world, which does the
 * playing. Each call looks the system up anew; in a world without one, nothing happens and
 * IsPlaying is false.
 */
#include "engine/sound/AudioSource.h"

#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSystem.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(AudioSource);
ENGINE_CLASS(AudioListener);

void AudioSource::Describe(Description<AudioSource>& source) {
  source.Field("clip", &AudioSource::clip)
      .Field("volume", &AudioSource::volume)
      .Field("pitch", &AudioSource::pitch)
      .Field("loop", &AudioSource::loop)
      .Field("output", &AudioSource::output)
      .Field("positional", &AudioSource::positional)
      .Field("nearDistance", &AudioSource::nearDistance)
      .Field("farDistance", &AudioSource::farDistance)
      .Method("Play", &AudioSource::Play)
      .Method("PlayOneShot", static_cast<void (AudioSource::*)()>(&AudioSource::PlayOneShot))
      .Method("Stop", &AudioSource::Stop);
}

void AudioSource::Play() {
  if (auto* sound = World().Find<AudioSystem>()) sound->Play(*this);
}

void AudioSource::PlayOneShot() { PlayOneShot(clip); }

// The scale multiplies the source's volume after that is limited to 0 to 1, and has no upper
// limit: volume 0.5 and scale 3 make 1.5.
void AudioSource::PlayOneShot(Ref<AudioClip> other, float scale) {
  if (auto* sound = World().Find<AudioSystem>()) sound->PlayOneShot(*this, other, scale);
}

void AudioSource::Stop() {
  if (auto* sound = World().Find<AudioSystem>()) sound->Stop(*this);
}

// A sound that has run out still counts until the system frees its voice in an update.
bool AudioSource::IsPlaying() const {
  const auto* sound = World().Find<AudioSystem>();
  return sound && sound->IsPlaying(*this);
}

void AudioListener::OnEnable() {
  if (auto* sound = World().Find<AudioSystem>()) sound->AddListener(*this);
}

// If this one counted, the listener enabled before it takes over.
void AudioListener::OnDisable() {
  if (auto* sound = World().Find<AudioSystem>()) sound->RemoveListener(*this);
}

}  // namespace engine
