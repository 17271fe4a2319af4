#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Template.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace engine {
class AudioClip;
class AudioGroup;
class AudioSource;
}  // namespace engine

namespace game {

class Sound3D;

// A piece of music and its volume.
class AudioBase : public engine::Asset {
 public:
  engine::Ref<engine::AudioGroup> output;
  float volume = 1;
  engine::Ref<engine::AudioClip> audioReference;

  static void Describe(engine::Description<AudioBase>& d);
};

// Plays all sounds and music of the game. Each sound that code plays by its name is a child object
// with this name and an AudioSource. If several children have the same name, one of them is chosen
// at random. The first AudioManager stays while the program runs. Without an AudioManager, the
// static functions do nothing.
class AudioManager : public Singleton<AudioManager> {
 public:
  // Plays a sound by its name. With a position, the sound comes from there. Logs a warning if no
  // sound has this name.
  static void PlaySound(std::string_view key);
  static void PlaySound(std::string_view key, engine::Vector2 position);
  // Plays the source's clip. If the source is already playing, both sounds are heard.
  static void PlayOneShot(engine::Ref<engine::AudioSource> source);
  // Plays the click sound of buttons. If this sound is still playing, it is restarted, so that a
  // click that also opens a window is heard only once.
  static void PlayButtonSound();
  static void PlayRandomCoin();
  static void PlayRandomCrystal();

  static void Play(engine::Ref<engine::AudioClip> clip, float volume = 1, float pitch = 1);
  static void Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position);
  static void Play(engine::Ref<engine::AudioClip> clip, float volume, engine::Vector2 position);
  static void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
                   engine::Vector2 position);

  // Fades from the current music to the given music, in real time. If several pieces are requested
  // before they are loaded, only the last one is played.
  void PlayMusic(engine::AudioSource& source);
  void PlayMusic(const AudioBase& music);
  // Calls onLoaded with the clip as soon as it is loaded. Never calls it if loading fails.
  void GetAudio(const AudioBase& audio,
                std::function<void(engine::Ref<engine::AudioClip>)> onLoaded);

  engine::Ref<engine::AudioGroup> SoundMixerGroup() const { return soundMixerGroup; }
  engine::Ref<engine::AudioGroup> MusicMixerGroup() const { return musicMixerGroup; }

  // Sounds for windows and other code, which play them with PlayOneShot.
  engine::Ref<engine::AudioSource> ButtonSound;  // also used when a window opens or closes
  engine::Ref<engine::AudioSource> OpenSound;    // for opening the map
  engine::Ref<engine::AudioSource> CloseSound;
  engine::Ref<engine::AudioSource> DrinkSound;  // also used for eating
  engine::Ref<engine::AudioSource> Pay;
  engine::Ref<engine::AudioSource> GetPaid;
  engine::Ref<engine::AudioSource> Learn;
  // Fights play CritSound and BlockSound by their names, not through these members.
  engine::Ref<engine::AudioSource> CritSound;
  engine::Ref<engine::AudioSource> BlockSound;
  engine::Ref<engine::AudioSource> PutOn;
  engine::Ref<engine::AudioSource> PutOff;

  static void Describe(engine::Description<AudioManager>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  // A source whose volume is rising or falling.
  struct Fade {
    engine::Ref<engine::AudioSource> source;
    float fullVolume;
    float level;  // from 0 (silent) to 1 (fullVolume)
    bool in;
  };

  engine::AudioSource* Find(std::string_view key) const;
  engine::Routine HandOver(engine::Ref<engine::AudioClip> clip,
                           std::function<void(engine::Ref<engine::AudioClip>)> onLoaded);
  void StartMusic(const AudioBase& music);
  // Returns the source on which this music is still fading out. If there is none, returns the
  // quietest source, but never that of the current music.
  engine::AudioSource& SourceFor(const AudioBase& music) const;
  void ChangeMusic(engine::AudioSource& source);
  void StartFade(engine::AudioSource& source, bool in);

  engine::Ref<engine::AudioGroup> soundMixerGroup;
  engine::Ref<engine::AudioGroup> musicMixerGroup;
  // There must be at least two sources, so that one piece of music can fade into the next. With a
  // third source, two pieces can fade out at the same time.
  std::vector<engine::Ref<engine::AudioSource>> musicSources;
  engine::Ref<engine::AudioSource> soundSource;
  engine::TemplateOf<Sound3D> sound3DTemplate;
  std::vector<engine::Ref<engine::AudioSource>> Coins;
  std::vector<engine::Ref<engine::AudioSource>> Crystals;

  std::map<std::string, std::vector<engine::Ref<engine::AudioSource>>, std::less<>> soundDictionary;
  engine::Ref<engine::AudioSource> currentMusic;
  // The music that was requested last, even if it isn't loaded yet. Null if an AudioSource was
  // requested last.
  engine::Ref<engine::AudioClip> wantedMusic;
  std::vector<Fade> fades;
};

}  // namespace game
