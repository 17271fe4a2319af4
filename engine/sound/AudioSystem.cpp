#include "engine/sound/AudioSystem.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

#include "engine/device/SilencedStderr.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/World.h"

namespace engine {

namespace {

constexpr int maxVoices = 32;
// Sounds are panned to the listener's left or right by up to widestPan; at 1, the other ear would
// hear nothing. A sound is panned that far when its horizontal distance from the listener is
// panDistance or more.
constexpr float widestPan = 0.75f;
constexpr float panDistance = 240;
// The volume at which each ear hears a mono sound from straight ahead.
constexpr float ahead = 0.6f;

constexpr float lowestPitch = 0.05f;
constexpr float highestPitch = 8;

using Ears = std::array<float, 2>;

}  // namespace

// One sound that is being played, or a free place for one. With speakers, SDL's thread reads the
// voices while the game runs. So the game must hold a Lock while it changes a voice.
struct AudioSystem::Voice {
  Ref<AudioSource> owner;  // null if the voice is free
  bool isOneShot = false;
  bool isMusic = false;
  float scale = 1;
  float gain = 0;
  std::int64_t number = 0;

  // Exactly one of these is set: "file" for clips that are streamed, "memory" for all others.
  std::shared_ptr<AudioMemory> memory;
  std::unique_ptr<AudioFile> file;

  int channels = 1;
  bool loops = false;
  bool isOver = false;
  Ears loudness{};
  Ears lastLoudness{};
  double step = 1;  // how many samples of the clip are played for one sample of the output

  bool IsFree() const { return owner.IsNone(); }
  bool Loops() const { return !isOneShot && owner && owner->loop; }

  void Begin() {
    channels = file ? file->Channels() : memory->Samples().channels;
    values = file ? std::span<const std::int16_t>() : memory->Samples().values;
    at = 0;
    between = 0;
    isOver = !Read(before) || !Read(after);
    lastLoudness = loudness;
  }

  void AddTo(std::span<float> ears) {
    const auto count = static_cast<float>(ears.size());
    for (std::size_t i = 0; i < ears.size() && !isOver; i += 2) {
      for (std::size_t ear : {0, 1}) {
        // Change the volume gradually, or it would crackle.
        float volume = std::lerp(lastLoudness[ear], loudness[ear], static_cast<float>(i) / count);
        ears[i + ear] += volume * std::lerp(before[ear], after[ear], static_cast<float>(between));
      }
      for (between += step; between >= 1 && !isOver; between -= 1) {
        before = after;
        isOver = !Read(after);
      }
    }
    lastLoudness = loudness;
  }

  // For sounds that nobody can hear: advances by this many samples without mixing them.
  void Skip(std::size_t count) {
    between += step * static_cast<double>(count);
    const double whole = std::floor(between);
    between -= whole;
    at += static_cast<std::size_t>(whole) * static_cast<std::size_t>(channels);
    const std::size_t length = file ? file->Length() : values.size();
    if (at < length) return;
    isOver = !loops || length == 0;
    if (!isOver) at %= length;
  }

 private:
  // Reads the next sample. Returns false at the end of the sound.
  bool Read(Ears& sample) {
    if (at == values.size() && !ReadNextPortion()) return false;
    constexpr float full = 32768;
    sample[0] = static_cast<float>(values[at]) / full;
    sample[1] = static_cast<float>(values[at + static_cast<std::size_t>(channels) - 1]) / full;
    at += static_cast<std::size_t>(channels);
    return true;
  }
  // Continues with the file's next portion or, if the sound loops, at its start. Returns false at
  // the end of the sound.
  bool ReadNextPortion() {
    at = 0;
    if (!file) return loops && !values.empty();
    portion.resize(4096);
    std::size_t filled = file->Read(portion);
    if (filled == 0 && loops) {
      file->Rewind();
      filled = file->Read(portion);
    }
    values = std::span(portion).first(filled);
    return filled > 0;
  }

  std::vector<std::int16_t> portion;  // the values that were last read from the file
  // The values that are being played: all values of the sound or, for a streamed sound, those in
  // "portion".
  std::span<const std::int16_t> values;
  std::size_t at = 0;
  // "before" and "after" are two neighbouring samples of the clip. The output is at a point between
  // them: "between" tells how far from "before" to "after", from 0 to 1.
  Ears before{};
  Ears after{};
  double between = 0;
};

class AudioSystem::Lock {
 public:
  explicit Lock(const AudioSystem& sound) : device(sound.device) { SDL_LockAudioDevice(device); }
  ~Lock() { SDL_UnlockAudioDevice(device); }
  Lock(const Lock&) = delete;
  Lock& operator=(const Lock&) = delete;

 private:
  unsigned device;
};

AudioSystem::AudioSystem(World& ownWorld, Output output) : world(ownWorld) {
  for (int i = 0; i < maxVoices; ++i) voices.push_back(std::make_unique<Voice>());
  world.FrameEnding.Add(this, &AudioSystem::Update);
  storesSound = output == Output::Memory;
  if (output != Output::Speakers) return;
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.userdata = this;
  wanted.callback = [](void* sound, Uint8* bytes, int count) {
    std::span ears(reinterpret_cast<float*>(bytes),
                   static_cast<std::size_t>(count) / sizeof(float));
    static_cast<AudioSystem*>(sound)->Mix(ears);
  };
  {
    SilencedStderr quiet;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
      device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    }
  }
  if (!device) LogWarning("there is no sound card to play on");
  SDL_PauseAudioDevice(device, 0);
}

AudioSystem::~AudioSystem() { SDL_CloseAudioDevice(device); }

void AudioSystem::PauseAll() {
  isPaused = true;
  SDL_PauseAudioDevice(device, 1);
}

void AudioSystem::ResumeAll() {
  isPaused = false;
  SDL_PauseAudioDevice(device, 0);
}

void AudioSystem::Play(AudioSource& source) {
  for (const auto& voice : voices) {
    if (voice->owner == &source && !voice->isOneShot) End(*voice);
  }
  Start(source, source.clip, 1, false);
}

void AudioSystem::PlayOneShot(AudioSource& source, const Ref<AudioClip>& clip, float scale) {
  Start(source, clip, scale, true);
}

void AudioSystem::Start(AudioSource& source, const Ref<AudioClip>& clip, float scale,
                        bool isOneShot) {
  if (!clip || !source.IsRunning()) return;
  // Don't start a streamed sound that is far out of earshot. Opening its file would make this frame
  // too long, and the player can't get close enough before the sound is over. A looped sound
  // doesn't end, so it must start anyway.
  const bool loops = !isOneShot && source.loop;
  const auto way = clip->IsStreamed() && !loops ? WayTo(source) : std::nullopt;
  if (way && way->Length() > 2 * source.farDistance) return;
  const bool isMusic = clip->IsStreamed() && !source.positional;
  Voice* voice = FindVoice(isMusic ? HUGE_VALF : Hear(source, scale).gain);
  if (!voice) return;
  auto file = clip->IsStreamed() ? AudioFile::Open(clip->File()) : nullptr;
  auto memory = clip->IsStreamed() ? nullptr : clip->Memory();
  if (!file && (!memory || memory->Samples().values.empty())) return;
  {
    const Lock lock(*this);
    voice->owner = &source;
    voice->isOneShot = isOneShot;
    voice->isMusic = isMusic;
    voice->scale = scale;
    voice->number = ++started;
    voice->file = std::move(file);
    voice->memory = std::move(memory);
    Apply(*voice);
    voice->Begin();
  }
  Started(source, *clip, voice->gain);
}

AudioSystem::Voice* AudioSystem::FindVoice(float gain) {
  Voice* quietest = nullptr;
  for (const auto& voice : voices) {
    if (voice->IsFree()) return voice.get();
    if (voice->isMusic || voice->Loops()) continue;
    if (!quietest ||
        std::pair(voice->gain, voice->number) < std::pair(quietest->gain, quietest->number)) {
      quietest = voice.get();
    }
  }
  if (!quietest || quietest->gain > gain) return nullptr;
  End(*quietest);
  return quietest;
}

void AudioSystem::Stop(const AudioSource& source) {
  for (const auto& voice : voices) {
    if (voice->owner == &source) End(*voice);
  }
}

bool AudioSystem::IsPlaying(const AudioSource& source) const {
  return std::ranges::any_of(voices, [&](const auto& voice) { return voice->owner == &source; });
}

void AudioSystem::AddListener(AudioListener& listener) { listeners.emplace_back(&listener); }

void AudioSystem::RemoveListener(AudioListener& listener) { std::erase(listeners, &listener); }

std::optional<Vector2> AudioSystem::WayTo(const AudioSource& source) const {
  if (!source.positional || listeners.empty()) return std::nullopt;
  return source.Object().Position() - listeners.back()->Object().Position();
}

AudioSystem::Place AudioSystem::Hear(const AudioSource& source, float scale) const {
  Place place;
  place.gain = std::clamp(source.volume, 0.0f, 1.0f) * std::max(scale, 0.0f);
  if (source.output) place.gain *= source.output->Gain();
  const std::optional<Vector2> way = WayTo(source);
  if (!way) return place;
  float fading = std::max(source.farDistance - source.nearDistance, 1.0f);
  place.gain *= std::clamp((source.farDistance - way->Length()) / fading, 0.0f, 1.0f);
  place.pan = std::clamp(way->x / panDistance, -1.0f, 1.0f) * widestPan;
  return place;
}

void AudioSystem::Apply(Voice& voice) {
  const AudioSource& source = *voice.owner;
  Place place = Hear(source, voice.scale);
  voice.gain = place.gain;
  voice.loops = voice.Loops();
  const int channels = voice.file ? voice.file->Channels() : voice.memory->Samples().channels;
  const int samplesASecond = voice.file ? voice.file->Rate() : voice.memory->Samples().rate;
  const float each = place.gain * (channels == 1 ? ahead : 1);
  voice.loudness = {each * (1 - place.pan), each * (1 + place.pan)};
  voice.step = std::clamp(source.pitch, lowestPitch, highestPitch) * samplesASecond / double(rate);
}

void AudioSystem::End(Voice& voice) {
  const Lock lock(*this);
  voice.owner = nullptr;
  voice.memory.reset();
  voice.file.reset();
}

void AudioSystem::Update() {
  heard.clear();
  for (const auto& voice : voices) {
    if (voice->IsFree()) continue;
    const Lock lock(*this);
    if (voice->owner && !voice->isOver) {
      Apply(*voice);
    } else {
      End(*voice);
    }
  }
  if (!device && !isPaused) Render(world.clock.RealDelta());
}

void AudioSystem::Render(double seconds) {
  if (std::ranges::all_of(voices, [](const auto& voice) { return voice->IsFree(); })) {
    unrendered = 0;
    return;
  }
  unrendered += seconds * rate;
  const auto count = static_cast<std::size_t>(unrendered);
  unrendered -= static_cast<double>(count);
  if (storesSound) {
    heard.resize(2 * count);
    Mix(heard);
  } else {
    for (const auto& voice : voices) {
      if (!voice->IsFree()) voice->Skip(count);
    }
  }
  for (const auto& voice : voices) {
    if (!voice->IsFree() && voice->isOver) End(*voice);
  }
}

void AudioSystem::Mix(std::span<float> ears) {
  std::ranges::fill(ears, 0.0f);
  for (const auto& voice : voices) {
    if (!voice->IsFree()) voice->AddTo(ears);
  }
  // Many sounds at once could exceed the range from -1 to 1. In that case play everything more
  // quietly, and return to full volume bit by bit.
  constexpr float recovery = 0.02f;
  float loudest = 1;
  for (float value : ears) loudest = std::max(loudest, std::abs(value));
  const float before = std::exchange(headroom, std::min(1 / loudest, headroom + recovery));
  // Change the volume over about three milliseconds, or it would crackle.
  constexpr float blend = 256;
  for (std::size_t i = 0; i < ears.size(); ++i) {
    const float share = std::min(static_cast<float>(i) / blend, 1.0f);
    ears[i] = std::clamp(ears[i] * std::lerp(before, headroom, share), -1.0f, 1.0f);
  }
}

}  // namespace engine
