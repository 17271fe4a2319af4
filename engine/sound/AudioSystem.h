#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {

class AudioClip;
class AudioListener;
class AudioSource;
class World;

// Mixes what all sources play. At most 32 sounds are heard at a time: a new one takes the place of
// the quietest, and of equally quiet ones the oldest, or stays away when it is the quietest
// itself. Music and what loops keep their places.
class AudioSystem : public Tracked {
 public:
  // Where there are no speakers, sounds pass by the game's clock instead of the wall's. Into
  // memory: for tests that listen.
  enum class Output { Speakers, Memory, Nowhere };

  explicit AudioSystem(World& ownWorld, Output wanted = Output::Speakers);
  ~AudioSystem();
  AudioSystem(const AudioSystem&) = delete;
  AudioSystem& operator=(const AudioSystem&) = delete;

  // Everything stands still and counts as playing. What is started meanwhile waits.
  void PauseAll();
  void ResumeAll();
  bool IsPaused() const { return isPaused; }

  // With output into memory: what the last frame sounded like, left and right in turn, from -1
  // to 1. Empty when nothing played.
  std::span<const float> Heard() const { return heard; }
  static constexpr int rate = 44100;
  // Something begins to sound, this loud: for those who want to know what is heard when.
  Event<const AudioSource&, const AudioClip&, float> Started;

  // For sources and listeners.
  void Play(AudioSource& source);
  void PlayOneShot(AudioSource& source, const Ref<AudioClip>& clip, float scale);
  void Stop(const AudioSource& source);
  bool IsPlaying(const AudioSource& source) const;
  void AddListener(AudioListener& listener);
  void RemoveListener(AudioListener& listener);

 private:
  struct Voice;
  struct Place {
    float gain = 1;
    float pan = 0;  // from -1, left, to 1
  };
  class Lock;

  void Start(AudioSource& source, const Ref<AudioClip>& clip, float scale, bool isOneShot);
  Voice* FindRoom(float gain);
  // From who listens. None for what is heard the same everywhere.
  std::optional<Vector2> WayTo(const AudioSource& source) const;
  Place Hear(const AudioSource& source, float scale) const;
  void Apply(Voice& voice);
  void End(Voice& voice);
  void Update();
  void Render(double seconds);
  // What all voices sound like next, left and right in turn. Speakers ask for it on a thread of
  // their own.
  void Mix(std::span<float> ears);

  World& world;
  unsigned device = 0;  // none: into memory
  bool isKept = false;  // in memory
  bool isPaused = false;
  std::vector<std::unique_ptr<Voice>> voices;
  std::vector<Ref<AudioListener>> listeners;
  std::int64_t started = 0;
  double unrendered = 0;  // in samples
  float headroom = 1;     // what all is multiplied by, so that it never gets louder than it can
  std::vector<float> heard;
};

}  // namespace engine
