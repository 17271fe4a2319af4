/*
 * Starts a clip on a pooled object's own audio source, then checks in each update whether it has
 * ended, and hands the object back to its pool.
 */
#include "game/presentation/sound/Sound3D.h"

#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"

namespace game {

ENGINE_CLASS(Sound3D);

void Sound3D::Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
                   engine::Vector2 position) {
  Object().SetPosition(position);
  audioSource->volume = volume;
  audioSource->pitch = pitch;
  audioSource->clip = clip;
  audioSource->Play();
  // Update releases the object as soon as the source is silent, so it must not run before the clip
  // has started.
  SetEnabled(true);
}

void Sound3D::Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position) {
  Play(clip, 1, 1, position);
}

void Sound3D::Play(const engine::AudioSource& source, engine::Vector2 position) {
  Play(source.clip, source.volume, 1, position);
}

void Sound3D::Update() {
  if (!audioSource->IsPlaying()) Release();
}

void Sound3D::OnPoolEnd() {
  SetEnabled(false);
  audioSource->clip = nullptr;
}

void Sound3D::Describe(engine::Description<Sound3D>& d) {
  d.Field("audioSource", &Sound3D::audioSource);
}

}  // namespace game
