/*
 * Plays the sounds of audio sources through OpenAL with a fixed pool of voices, each of which has
 * one OpenAL source and a queue of buffers. Starting a sound claims a free voice or ends one that
 * is no louder, sets its volume and side, and queues its first samples. From then on, a call at
 * the end of each frame refreshes the settings from the owner, tops up the queue and frees voices
 * that have run out. Without speakers, a loopback device is used, and the same call also renders
 * the samples that are due.
 */
#define AL_ALEXT_PROTOTYPES
#include "engine/sound/Sound.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <algorithm>
#include <cmath>
#include <deque>

#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/World.h"

namespace engine {

namespace {

constexpr int mostVoices = 32;
// How far a sound beside the listener goes to one ear, and the distance where that is reached.
constexpr float widestPan = 0.7f;
constexpr float panDistance = 240;

// Music is read in small portions, a few a frame, until this much lies ready: enough for the
// stalls of loading.
constexpr double portion = 0.1;
constexpr double ahead = 2;
// Below this, Feed keeps reading regardless of portionsAFrame. Render also sizes its slices by it.
constexpr double leastAhead = 0.3;
constexpr int portionsAFrame = 2;

constexpr float lowestPitch = 0.05f;
constexpr float highestPitch = 8;

}  // namespace

// A voice is free only while its owner is none. A destroyed owner doesn't count as none, so
// UpdateVoices still has to end such a voice.
struct Sound::Voice {
  ALuint name = 0;
  Ref<AudioSource> owner;  // none: free
  bool isOneShot = false;
  float scale = 1;
  float gain = 0;
  std::int64_t number = 0;

  // One of both.
  std::shared_ptr<AudioMemory> memory;
  std::unique_ptr<AudioFile> file;
  // The length of each buffer in the OpenAL queue, oldest first. Both queues must change together,
  // because End uses this one to release all buffers.
  std::deque<double> queued;  // seconds
  bool isAllQueued = false;

  bool IsFree() const { return owner.IsNone(); }
  bool Loops() const { return !isOneShot && owner && owner->loop; }
  double Queued() const {
    double seconds = 0;
    for (double part : queued) seconds += part;
    return seconds;
  }
};

Sound::Sound(World& ownWorld, Output wanted) : world(ownWorld) {
  if (wanted == Output::Speakers) device = alcOpenDevice(nullptr);
  // Also the fallback if no sound card opens: sounds then advance with the frames, and IsPlaying
  // still turns false when they end.
  isInMemory = !device;
  if (isInMemory) device = alcLoopbackOpenDeviceSOFT(nullptr);
  if (isInMemory && wanted == Output::Speakers) LogWarning("there is no sound card to play on");

  const ALCint toSpeakers[] = {ALC_HRTF_SOFT, ALC_FALSE, 0};
  // Must match what Render expects: two floats per sample, at "rate".
  const ALCint toMemory[] = {ALC_FORMAT_CHANNELS_SOFT,
                             ALC_STEREO_SOFT,
                             ALC_FORMAT_TYPE_SOFT,
                             ALC_FLOAT_SOFT,
                             ALC_FREQUENCY,
                             rate,
                             ALC_HRTF_SOFT,
                             ALC_FALSE,
                             0};
  if (device) context = alcCreateContext(device, isInMemory ? toMemory : toSpeakers);
  if (!context || !alcMakeContextCurrent(context)) {
    LogError("the sound library doesn't start; the game stays silent");
    // With no voices and no Update, FindRoom returns null and every sound is dropped.
    return;
  }
  alDistanceModel(AL_NONE);  // distances are ours
  for (int i = 0; i < mostVoices; ++i) {
    auto voice = std::make_unique<Voice>();
    alGenSources(1, &voice->name);
    alSourcei(voice->name, AL_SOURCE_RELATIVE, AL_TRUE);
    // The default limit is 1, which would cut off one-shots with a scale above 1.
    alSourcef(voice->name, AL_MAX_GAIN, 8);
    voices.push_back(std::move(voice));
  }
  world.FrameEnding.Add(this, &Sound::Update);
}

Sound::~Sound() {
  for (const auto& voice : voices) {
    // Ending comes first, since OpenAL doesn't delete buffers that are still queued on a source.
    End(*voice);
    alDeleteSources(1, &voice->name);
  }
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
}

void Sound::PauseAll() {
  isPaused = true;
  // The loopback device needs no pause, because Update doesn't render while isPaused is set.
  if (!isInMemory) alcDevicePauseSOFT(device);
}

void Sound::ResumeAll() {
  isPaused = false;
  if (!isInMemory) alcDeviceResumeSOFT(device);
}

void Sound::Play(AudioSource& source) {
  for (const auto& voice : voices) {
    // One-shots of the same source play on. The old sound ends even if Start then finds no voice
    // for the new one.
    if (voice->owner == &source && !voice->isOneShot) End(*voice);
  }
  Start(source, source.clip, 1, false);
}

void Sound::PlayOneShot(AudioSource& source, const Ref<AudioClip>& clip, float scale) {
  Start(source, clip, scale, true);
}

void Sound::Start(AudioSource& source, const Ref<AudioClip>& clip, float scale, bool isOneShot) {
  if (!clip || !source.IsRunning()) return;
  // Streamed clips count as infinitely loud, so they get a voice even when muted, unless all
  // voices are streamed or looped.
  Voice* voice = FindRoom(clip->IsStreamed() ? HUGE_VALF : Hear(source, scale).gain);
  if (!voice) return;
  voice->owner = &source;
  voice->isOneShot = isOneShot;
  voice->scale = scale;
  voice->number = ++started;
  voice->isAllQueued = false;
  if (clip->IsStreamed()) {
    voice->file = AudioFile::Open(clip->File());
  } else {
    voice->memory = clip->Memory();
  }
  // Must precede Started, which reports the gain, and Feed, which starts playback with these
  // settings.
  Apply(*voice);
  Started(source, *clip, voice->gain);
  Feed(*voice);
}

Sound::Voice* Sound::FindRoom(float gain) {
  Voice* quietest = nullptr;
  for (const auto& voice : voices) {
    if (voice->IsFree()) return voice.get();
    if (voice->file || voice->Loops()) continue;
    // Compares gain first, then age: of two voices with gain 0.2 and numbers 3 and 5, number 3 is
    // ended. An equally loud new sound also replaces it.
    if (!quietest ||
        std::pair(voice->gain, voice->number) < std::pair(quietest->gain, quietest->number)) {
      quietest = voice.get();
    }
  }
  if (!quietest || quietest->gain > gain) return nullptr;
  End(*quietest);
  return quietest;
}

void Sound::Stop(const AudioSource& source) {
  for (const auto& voice : voices) {
    if (voice->owner == &source) End(*voice);
  }
}

bool Sound::IsPlaying(const AudioSource& source) const {
  return std::ranges::any_of(voices, [&](const auto& voice) { return voice->owner == &source; });
}

void Sound::AddListener(AudioListener& listener) { listeners.emplace_back(&listener); }

void Sound::RemoveListener(AudioListener& listener) { std::erase(listeners, &listener); }

Sound::Place Sound::Hear(const AudioSource& source, float scale) const {
  Place place;
  place.gain = std::clamp(source.volume, 0.0f, 1.0f) * std::max(scale, 0.0f);
  if (source.output) place.gain *= source.output->Gain();
  if (!source.positional || listeners.empty()) return place;

  // The listener added last counts. Full volume up to nearDistance, silence from farDistance: with
  // 100 and 500, a distance of 200 gives (500 - 200) / 400 = 0.75. The minimum of 1 avoids a
  // division by zero.
  Vector2 way = source.Object().Position() - listeners.back()->Object().Position();
  float fading = std::max(source.farDistance - source.nearDistance, 1.0f);
  place.gain *= std::clamp((source.farDistance - way.Length()) / fading, 0.0f, 1.0f);
  // At 120 to the right, this is 0.5 * 0.7 = 0.35.
  place.pan = std::clamp(way.x / panDistance, -1.0f, 1.0f) * widestPan;
  return place;
}

// The owner must exist; UpdateVoices checks that before the call.
void Sound::Apply(Voice& voice) {
  const AudioSource& source = *voice.owner;
  Place place = Hear(source, voice.scale);
  voice.gain = place.gain;
  alSourcef(voice.name, AL_GAIN, place.gain);
  alSourcef(voice.name, AL_PITCH, std::clamp(source.pitch, lowestPitch, highestPitch));
  // Keeps the sound on a unit circle in front of the listener, so that pan changes only the
  // direction.
  alSource3f(voice.name, AL_POSITION, place.pan, 0, -std::sqrt(1 - place.pan * place.pan));
  // OpenAL doesn't place stereo buffers by default, so positional sources must ask for it.
  alSourcei(voice.name, AL_SOURCE_SPATIALIZE_SOFT, source.positional ? AL_TRUE : AL_AUTO_SOFT);
}

void Sound::Feed(Voice& voice) {
  ALint processed = 0;
  alGetSourcei(voice.name, AL_BUFFERS_PROCESSED, &processed);
  for (; processed > 0; --processed) {
    ALuint buffer = 0;
    alSourceUnqueueBuffers(voice.name, 1, &buffer);
    alDeleteBuffers(1, &buffer);
    voice.queued.pop_front();
  }
  double seconds = voice.Queued();
  // A new stream gets about three portions at once to reach leastAhead, then two a frame up to
  // "ahead".
  for (int count = 0; seconds < leastAhead || (seconds < ahead && count < portionsAFrame);
       ++count) {
    if (!QueueNext(voice)) break;
    seconds += voice.queued.back();
  }
  // Nothing is left to play and nothing could be added: the sound is over, or its clip was empty.
  if (voice.queued.empty()) {
    End(voice);
    return;
  }
  ALint state = 0;
  alGetSourcei(voice.name, AL_SOURCE_STATE, &state);
  // Starts a new voice, and also one that OpenAL stopped because its queue ran dry.
  if (state != AL_PLAYING) alSourcePlay(voice.name);
}

bool Sound::QueueNext(Voice& voice) {
  if (voice.isAllQueued) return false;
  int channels = 1;
  int samplesASecond = rate;
  std::span<const std::int16_t> values;
  std::vector<std::int16_t> read;
  if (voice.memory) {
    const AudioSamples& samples = voice.memory->Samples();
    channels = samples.channels;
    samplesASecond = samples.rate;
    values = samples.values;
    // A clip in memory is queued whole; a looped one is queued again whenever Feed wants more.
    voice.isAllQueued = !voice.Loops();
  } else if (voice.file) {
    channels = voice.file->Channels();
    samplesASecond = voice.file->Rate();
    read.resize(static_cast<std::size_t>(samplesASecond * portion) *
                static_cast<std::size_t>(channels));
    std::size_t filled = voice.file->Read(read);
    if (filled < read.size()) {
      voice.isAllQueued = !voice.Loops();
      // Fills the rest of the portion from the beginning of the file, so that the loop has no gap.
      if (voice.Loops()) {
        voice.file->Rewind();
        filled += voice.file->Read(std::span(read).subspan(filled));
      }
    }
    values = std::span(read).first(filled);
  }
  if (values.empty()) {
    voice.isAllQueued = true;
    return false;
  }
  ALuint buffer = 0;
  alGenBuffers(1, &buffer);
  alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, values.data(),
               static_cast<ALsizei>(values.size_bytes()), samplesASecond);
  alSourceQueueBuffers(voice.name, 1, &buffer);
  voice.queued.push_back(static_cast<double>(values.size()) / channels / samplesASecond);
  return true;
}

void Sound::End(Voice& voice) {
  // Stopping marks all buffers as processed; OpenAL refuses to unqueue them otherwise.
  alSourceStop(voice.name);
  while (!voice.queued.empty()) {
    ALuint buffer = 0;
    alSourceUnqueueBuffers(voice.name, 1, &buffer);
    alDeleteBuffers(1, &buffer);
    voice.queued.pop_front();
  }
  voice.owner = nullptr;
  voice.memory.reset();
  voice.file.reset();
}

void Sound::Update() {
  heard.clear();
  if (isInMemory && !isPaused) {
    // Real time, so sounds go on while the game's time scale is 0.
    Render(world.clock.RealDelta());
  } else {
    UpdateVoices();
  }
}

void Sound::UpdateVoices() {
  for (const auto& voice : voices) {
    if (voice->IsFree()) continue;
    if (!voice->owner) {
      End(*voice);
      continue;
    }
    Apply(*voice);
    Feed(*voice);
  }
}

void Sound::Render(double seconds) {
  unrendered += seconds * rate;
  do {
    UpdateVoices();
    if (std::ranges::all_of(voices, [](const auto& voice) { return voice->IsFree(); })) {
      // Otherwise the silent time would pile up and the next sound would skip ahead by it.
      unrendered = 0;
      return;
    }
    // Small enough for no stream to run dry.
    auto count = static_cast<std::size_t>(std::min(unrendered, leastAhead / highestPitch * rate));
    std::size_t before = heard.size();
    heard.resize(before + 2 * count);
    alcRenderSamplesSOFT(device, heard.data() + before, static_cast<ALCsizei>(count));
    unrendered -= static_cast<double>(count);
  } while (unrendered >= 1);
  // Frees voices that ended in the last slice, so that IsPlaying is right within this frame.
  UpdateVoices();
}

}  // namespace engine
