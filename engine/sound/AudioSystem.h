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

// Mixes the sounds of all sources. Only a limited number (maxVoices) can play at the same time. If
// there are more, a new sound replaces the quietest, or the oldest of several that are equally
// quiet. If the new sound is the quietest itself, it isn't played. Music and looped sounds are
// never replaced.
class AudioSystem : public Tracked {
 public:
  // Speakers: sounds are played on the sound card.
  // Memory: the sound of each frame is stored in Heard(), for tests.
  // Nowhere: nothing can be heard, but sounds still take their time.
  //
  // Without speakers, sounds advance with the frames of the game.
  enum class Output { Speakers, Memory, Nowhere };

  explicit AudioSystem(World& ownWorld, Output wanted = Output::Speakers);
  ~AudioSystem();
  AudioSystem(const AudioSystem&) = delete;
  AudioSystem& operator=(const AudioSystem&) = delete;

  // Pauses all sounds. They still count as playing. A sound that is started during the pause begins
  // after ResumeAll.
  void PauseAll();
  void ResumeAll();
  bool IsPaused() const { return isPaused; }

  // For Output::Memory: the sound of the last frame. The values are from -1 to 1, left and right
  // alternate. Empty if nothing was playing.
  std::span<const float> Heard() const { return heard; }
  static constexpr int rate = 44100;
  // Raised when a sound starts, with its volume. For tools and tests that check which sounds are
  // played.
  Event<const AudioSource&, const AudioClip&, float> Started;

  // Only AudioSource and AudioListener call these.
  void Play(AudioSource& source);
  void PlayOneShot(AudioSource& source, const Ref<AudioClip>& clip, float scale);
  void Stop(const AudioSource& source);
  bool IsPlaying(const AudioSource& source) const;
  void AddListener(AudioListener& listener);
  void RemoveListener(AudioListener& listener);

 private:
  // One sound that is being played.
  struct Voice;
  // How loud a source is, and from which side it is heard.
  struct Place {
    float gain = 1;
    float pan = 0;  // from -1 (left) to 1 (right)
  };
  class Lock;

  void Start(AudioSource& source, const Ref<AudioClip>& clip, float scale, bool isOneShot);
  // Returns a free voice for a sound of this volume. If all voices are taken, ends the quietest
  // sound that may be replaced, and returns its voice. Null if even that sound is louder than the
  // new one.
  Voice* FindVoice(float gain);
  // The vector from the listener to the source. Empty if it doesn't matter where the source is.
  std::optional<Vector2> WayTo(const AudioSource& source) const;
  Place Hear(const AudioSource& source, float scale) const;
  // Updates the voice from the settings of its source.
  void Apply(Voice& voice);
  void End(Voice& voice);
  void Update();
  // Lets all sounds advance by this time, if there are no speakers.
  void Render(double seconds);
  // Fills "ears" with the next sound of all voices, left and right alternating. If there are
  // speakers, SDL calls this on its own thread.
  void Mix(std::span<float> ears);

  World& world;
  unsigned device = 0;       // 0 if there are no speakers
  bool storesSound = false;  // whether each frame's sound is stored in "heard"
  bool isPaused = false;
  std::vector<std::unique_ptr<Voice>> voices;
  std::vector<Ref<AudioListener>> listeners;
  // The number of sounds started so far.
  std::int64_t started = 0;
  // The fraction of a sample that was due in the last frame. It is carried over to the next one.
  double unrendered = 0;
  // The factor for all samples. Less than 1 if they would be too loud together.
  float headroom = 1;
  std::vector<float> heard;
};

}  // namespace engine
