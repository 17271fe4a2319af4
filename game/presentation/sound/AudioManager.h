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

// One piece of music, and how loud it is played.
class AudioBase : public engine::Asset {
 public:
  engine::Ref<engine::AudioGroup> output;
  float volume = 1;
  engine::Ref<engine::AudioClip> audioReference;

  static void Describe(engine::Description<AudioBase>& d);
};

// Through this the whole game plays its sounds and its music. The sounds that code asks for by name
// are its child objects: each has that name and an audio source, or several to choose from. The
// first manager that wakes stays for the whole run; without any, there is silence.
class AudioManager : public Singleton<AudioManager> {
 public:
  // By name; at a position, heard from there. A name that doesn't exist is a warning in the log.
  static void PlaySound(std::string_view key);
  static void PlaySound(std::string_view key, engine::Vector2 position);
  // The source's own clip, over whatever it plays already.
  static void PlayOneShot(engine::Ref<engine::AudioSource> source);
  // Begins anew if it still plays: a click that also opens a window sounds once.
  static void PlayButtonSound();
  static void PlayRandomCoin();
  static void PlayRandomCrystal();

  static void Play(engine::Ref<engine::AudioClip> clip, float volume = 1, float pitch = 1);
  static void Play(engine::Ref<engine::AudioClip> clip, engine::Vector2 position);
  static void Play(engine::Ref<engine::AudioClip> clip, float volume, engine::Vector2 position);
  static void Play(engine::Ref<engine::AudioClip> clip, float volume, float pitch,
                   engine::Vector2 position);

  // Fades from the present music to this, in a second of real time. Of several pieces that are
  // asked for while they load, only the last one plays.
  void PlayMusic(engine::AudioSource& source);
  void PlayMusic(const AudioBase& music);
  // Hands over the clip as soon as it is loaded; never, if that fails.
  void GetAudio(const AudioBase& audio,
                std::function<void(engine::Ref<engine::AudioClip>)> onLoaded);

  engine::Ref<engine::AudioGroup> SoundMixerGroup() const { return soundMixerGroup; }
  engine::Ref<engine::AudioGroup> MusicMixerGroup() const { return musicMixerGroup; }

  // For windows and others that play them with PlayOneShot.
  engine::Ref<engine::AudioSource> ButtonSound;  // also when a window opens or closes
  engine::Ref<engine::AudioSource> OpenSound;    // the map
  engine::Ref<engine::AudioSource> CloseSound;
  engine::Ref<engine::AudioSource> DrinkSound;  // eating, too
  engine::Ref<engine::AudioSource> Pay;
  engine::Ref<engine::AudioSource> GetPaid;
  engine::Ref<engine::AudioSource> Learn;
  engine::Ref<engine::AudioSource> CritSound;  // fights ask for this and the next by name
  engine::Ref<engine::AudioSource> BlockSound;
  engine::Ref<engine::AudioSource> PutOn;
  engine::Ref<engine::AudioSource> PutOff;

  static void Describe(engine::Description<AudioManager>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  // Music on its way up or down.
  struct Fade {
    engine::Ref<engine::AudioSource> source;
    float fullVolume;
    float level;  // from 0 to 1
    bool in;
  };

  engine::AudioSource* Find(std::string_view key) const;
  engine::Routine HandOver(engine::Ref<engine::AudioClip> clip,
                           std::function<void(engine::Ref<engine::AudioClip>)> onLoaded);
  void StartMusic(const AudioBase& music);
  // Where this piece still fades out, or else the quietest; never the one that plays now.
  engine::AudioSource& SourceFor(const AudioBase& music) const;
  void ChangeMusic(engine::AudioSource& source);
  void StartFade(engine::AudioSource& source, bool in);

  engine::Ref<engine::AudioGroup> soundMixerGroup;
  engine::Ref<engine::AudioGroup> musicMixerGroup;
  // At least two, so that one piece can fade into the next; a third lets two fade out at once.
  std::vector<engine::Ref<engine::AudioSource>> musicSources;
  engine::Ref<engine::AudioSource> soundSource;
  engine::TemplateOf<Sound3D> sound3DTemplate;
  std::vector<engine::Ref<engine::AudioSource>> Coins;
  std::vector<engine::Ref<engine::AudioSource>> Crystals;

  std::map<std::string, std::vector<engine::Ref<engine::AudioSource>>, std::less<>> soundDictionary;
  engine::Ref<engine::AudioSource> currentMusic;
  // Asked for last, whether it is loaded yet or not. None when that was a source.
  engine::Ref<engine::AudioClip> wantedMusic;
  std::vector<Fade> fades;
};

}  // namespace game
