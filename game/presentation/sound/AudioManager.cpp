/*
 * Plays short sounds by name, by source or by clip, and blends from one piece of music to the
 * next. The static functions go through Instance. Music takes a longer path: PlayMusic notes what
 * is wanted, HandOver waits until the clip is usable, StartMusic prepares a source, and
 * ChangeMusic starts two opposite fades that Update carries out. currentMusic, wantedMusic and
 * fades are the shared state that holds this together.
 */
#include "game/presentation/sound/AudioManager.h"

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/foundation/collections/Lists.h"
#include "game/presentation/sound/Sound3D.h"

namespace game {

ENGINE_CLASS(AudioBase);
ENGINE_CLASS(AudioManager);

namespace {

constexpr float fadeSeconds = 1;

}  // namespace

void AudioManager::Awake() {
  Singleton::Awake();
  // A second AudioManager stops here, since sounds are looked up in Instance only.
  if (Instance() != this) return;
  for (engine::AudioSource* source : Object().GetAllInChildren<engine::AudioSource>()) {
    // Sources whose objects have the same name share one entry, and Find picks one of them at
    // random. An entry is created together with its first source, so its list is not empty.
    soundDictionary[source->Object().name].push_back(source);
  }
}

engine::AudioSource* AudioManager::Find(std::string_view key) const {
  auto found = soundDictionary.find(key);
  if (found != soundDictionary.end()) return GetRandomElement(found->second).Get();
  engine::LogWarning("No sound for " + std::string(key));
  return nullptr;
}

void AudioManager::PlaySound(std::string_view key) {
  if (!Instance()) return;
  if (engine::AudioSource* source = Instance()->Find(key)) source->PlayOneShot();
}

void AudioManager::PlaySound(std::string_view key, engine::Vector2 position) {
  if (!Instance()) return;
  if (engine::AudioSource* source = Instance()->Find(key)) {
    // The named source only serves as the model here. The sound comes from a pooled object at the
    // position.
    PoolerV3::GetObject(Instance()->sound3DTemplate).Play(*source, position);
  }
}

void AudioManager::PlayOneShot(engine::Ref<engine::AudioSource> source) {
  if (source) source->PlayOneShot();
}

void AudioManager::PlayButtonSound() {
  if (Instance() && Instance()->ButtonSound) Instance()->ButtonSound->Play();
}

void AudioManager::PlayRandomCoin() {
  if (Instance()) PlayOneShot(GetRandomElement(Instance()->Coins));
}

void AudioManager::PlayRandomCrystal() {
  if (Instance()) PlayOneShot(GetRandomElement(Instance()->Crystals));
}

void AudioManager::Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch) {
  if (!Instance()) return;
  engine::AudioSource& source = *Instance()->soundSource;
  // The source is shared by all calls, so the pitch is set each time. Otherwise the one from the
  // previous call would remain.
  source.pitch = pitch;
  source.PlayOneShot(clip, volume);
}

void AudioManager::Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position) {
  Play(clip, 1, 1, position);
}

void AudioManager::Play(engine::Ref<engine::AudioClip> clip, float volume,
                        engine::Vector2 position) {
  Play(clip, volume, 1, position);
}

void AudioManager::Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
                        engine::Vector2 position) {
  if (!Instance()) return;
  PoolerV3::GetObject(Instance()->sound3DTemplate).Play(clip, volume, pitch, position);
}

void AudioManager::GetAudio(const AudioBase& audio,
                            std::function<void(engine::Ref<engine::AudioClip>)> onLoaded) {
  // Without a clip, onLoaded is not called at all, so callers mustn't rely on an answer.
  if (!audio.audioReference) return engine::LogWarning("Invalid key " + audio.key);
  StartRoutine(HandOver(audio.audioReference, std::move(onLoaded)));
}

// The parameters are taken by value because the routine goes on over several frames, when
// references to the caller's variables might no longer be valid.
engine::Routine AudioManager::HandOver(
    engine::Ref<engine::AudioClip> clip,
    std::function<void(engine::Ref<engine::AudioClip>)> onLoaded) {
  if (clip->IsStreamed()) {
    // A streamed clip is read while it plays, so just check that its file can be opened. If it
    // can't, the log already says so.
    if (!engine::AudioFile::Open(clip->File())) co_return;
  } else {
    std::shared_ptr<engine::AudioMemory> memory = clip->Memory();
    while (!memory->IsReady()) co_yield engine::NextFrame{};
    // No samples after loading means that there is nothing to play, so the routine ends without
    // calling onLoaded.
    if (memory->Samples().values.empty()) co_return;
  }
  if (onLoaded) onLoaded(clip);
}

void AudioManager::PlayMusic(const AudioBase& music) {
  // Remembers the latest request, because clips can become ready in another order. If A is
  // requested and then B, and A is ready last, A no longer equals wantedMusic and is ignored.
  if (music.audioReference) wantedMusic = music.audioReference;
  GetAudio(music, [this, asked = engine::Ref<const AudioBase>(&music)](auto clip) {
    // Music that is already current goes on without a restart.
    bool isPlaying = currentMusic && currentMusic->clip == clip;
    if (clip == wantedMusic && !isPlaying) StartMusic(*asked);
  });
}

engine::AudioSource& AudioManager::SourceFor(const AudioBase& music) const {
  // The lowest number wins: a source that still plays the same clip (-1), then a silent one (0),
  // then the quietest. With others at 0.3 and 0.6, the one at 0.3 is taken. The current source
  // ranks last with 2. musicSources must not be empty.
  return *std::ranges::min(musicSources, {}, [&](const engine::Ref<engine::AudioSource>& source) {
    if (source == currentMusic) return 2.0f;
    if (!source->IsPlaying()) return 0.0f;
    return source->clip == music.audioReference ? -1.0f : source->volume;
  });
}

void AudioManager::StartMusic(const AudioBase& music) {
  engine::AudioSource& source = SourceFor(music);
  // If the same music is still fading out on this source, don't restart it. It fades in again from
  // where it is.
  if (!source.IsPlaying() || !(source.clip == music.audioReference)) {
    // A fade left over from the old clip has to go first. StartFade would find it, only change its
    // direction, and never call Play for the new clip.
    std::erase_if(fades, [&](const Fade& fade) { return fade.source == &source; });
    source.Stop();
    source.clip = music.audioReference;
    source.output = music.output;
    // Must be set before ChangeMusic, because StartFade takes the volume at that moment as the
    // full volume.
    source.volume = music.volume;
  }
  ChangeMusic(source);
}

void AudioManager::PlayMusic(engine::AudioSource& source) {
  // Clips that are still loading for an earlier request no longer match and won't replace this
  // source.
  wantedMusic = nullptr;
  if (!(currentMusic == &source)) ChangeMusic(source);
}

void AudioManager::ChangeMusic(engine::AudioSource& source) {
  if (currentMusic) StartFade(*currentMusic, false);
  currentMusic = &source;
  StartFade(source, true);
}

void AudioManager::StartFade(engine::AudioSource& source, bool in) {
  // If the source is already fading, only change the direction of the fade.
  for (Fade& fade : fades) {
    if (fade.source == &source) {
      // The level is kept, so the volume doesn't jump: a fade-out turned around at 0.4 rises from
      // there and needs 0.6 seconds.
      fade.in = in;
      return;
    }
  }
  // Stores the full volume before the line below sets the source to 0. A fade-out begins at level
  // 1, a fade-in at 0.
  fades.push_back({&source, source.volume, in ? 0.0f : 1.0f, in});
  // The source that fades out is playing already. Only the new one must be started, silently.
  if (!in) return;
  source.volume = 0;
  source.Play();
}

void AudioManager::Update() {
  float step = Time().RealDelta() / fadeSeconds;
  std::erase_if(fades, [step](Fade& fade) {
    // A fade whose source is gone is dropped before the source is used.
    if (!fade.source) return true;
    fade.level = std::clamp(fade.level + (fade.in ? step : -step), 0.0f, 1.0f);
    fade.source->volume = fade.fullVolume * fade.level;
    // Strictly between 0 and 1 the fade goes on. At either end it is completed below and removed.
    if (fade.level > 0 && fade.level < 1) return false;
    if (!fade.in) fade.source->Stop();
    // Restores the volume that the fade had lowered, so that the next StartFade reads the right
    // full volume. Stop comes first, or the music would be loud again at its end.
    fade.source->volume = fade.fullVolume;
    return true;
  });
}

void AudioManager::Describe(engine::Description<AudioManager>& d) {
  d.Field("soundMixerGroup", &AudioManager::soundMixerGroup)
      .Field("musicMixerGroup", &AudioManager::musicMixerGroup)
      .Field("musicSources", &AudioManager::musicSources)
      .Field("soundSource", &AudioManager::soundSource)
      .Field("sound3DTemplate", &AudioManager::sound3DTemplate)
      .Field("ButtonSound", &AudioManager::ButtonSound)
      .Field("OpenSound", &AudioManager::OpenSound)
      .Field("CloseSound", &AudioManager::CloseSound)
      .Field("DrinkSound", &AudioManager::DrinkSound)
      .Field("Pay", &AudioManager::Pay)
      .Field("GetPaid", &AudioManager::GetPaid)
      .Field("Learn", &AudioManager::Learn)
      .Field("CritSound", &AudioManager::CritSound)
      .Field("BlockSound", &AudioManager::BlockSound)
      .Field("PutOn", &AudioManager::PutOn)
      .Field("PutOff", &AudioManager::PutOff)
      .Field("Coins", &AudioManager::Coins)
      .Field("Crystals", &AudioManager::Crystals);
}

void AudioBase::Describe(engine::Description<AudioBase>& d) {
  d.Field("output", &AudioBase::output)
      .Field("volume", &AudioBase::volume)
      .Field("audioReference", &AudioBase::audioReference);
}

}  // namespace game
