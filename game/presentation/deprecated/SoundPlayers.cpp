#include "game/presentation/sound/SoundPlayers.h"

#include "engine/content/Asset.h"
#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioMixer.h"
#include "engine/sound/AudioSource.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {
namespace {

// Plays its clip when its object hits something.
class PlaySoundOnCollide : public SoundPlayer {
 public:
  static void Describe(engine::Description<PlaySoundOnCollide>& d);

 protected:
  void OnContactBegin(const engine::Contact&) override { Play(); }
};

// Plays a random clip of its group whenever its object is enabled.
class PlayRandomSoundOnEnable : public SoundPlayerDistanceRandom {
 public:
  static void Describe(engine::Description<PlayRandomSoundOnEnable>& d);

 protected:
  void OnEnable() override { Play(); }
};

// Plays a random clip of its group whenever a certain event is raised.
class SoundPlayerGenericRandom : public EventSubscriber, public GroupSettings {
 public:
  PlayType playType = PlayType::Global;
  static void Describe(engine::Description<SoundPlayerGenericRandom>& d);

 protected:
  void OnInvoke() override;
};

// Plays a sound of the AudioManager when the object awakes.
class PlaySoundOnAwake : public engine::Component {
 public:
  std::string SoundTag;  // the name of the sound in AudioManager
  static void Describe(engine::Description<PlaySoundOnAwake>& d);

 protected:
  void Awake() override;
};

// An asset through which events in the JSON can play a sound of the AudioManager.
class PlaySound : public engine::Asset {
 public:
  void Play(const std::string& key);
  static void Describe(engine::Description<PlaySound>& d);
};

// Makes an audio source follow the volume of sounds in the game's settings.
class SetSoundMixerGroup : public engine::Component {
 public:
  engine::Ref<engine::AudioSource> audioSource;
  static void Describe(engine::Description<SetSoundMixerGroup>& d);

 protected:
  void Awake() override;
};

// Marks a position at which the music of a location should change. But the location chooses its
// music itself, so this component only hides the sprite that shows the position in an editor.
class SetMusicOnTrigger : public engine::Component {
 public:
  int Index = 0;
  engine::Ref<engine::SpriteRenderer> SpriteRenderer;
  static void Describe(engine::Description<SetMusicOnTrigger>& d);

 protected:
  void Awake() override;
};

void PlaySoundOnCollide::Describe(engine::Description<PlaySoundOnCollide>& d) {
  d.Base<SoundPlayer>();
}

void PlayRandomSoundOnEnable::Describe(engine::Description<PlayRandomSoundOnEnable>& d) {
  d.Base<SoundPlayerDistanceRandom>();
}

void SoundPlayerGenericRandom::OnInvoke() {
  if (playType == PlayType::Distance) {
    PlayClip(Object().Position());
  } else {
    PlayClip();
  }
}

void SoundPlayerGenericRandom::Describe(engine::Description<SoundPlayerGenericRandom>& d) {
  d.Base<EventSubscriber>()
      .Needed("soundGroup", &GroupSettings::soundGroup)
      .Field("volume", &GroupSettings::volume)
      .Field("playType", &SoundPlayerGenericRandom::playType);
}

void PlaySoundOnAwake::Awake() { AudioManager::PlaySound(SoundTag, Object().Position()); }

void PlaySoundOnAwake::Describe(engine::Description<PlaySoundOnAwake>& d) {
  d.Field("SoundTag", &PlaySoundOnAwake::SoundTag);
}

void PlaySound::Play(const std::string& key) { AudioManager::PlaySound(key); }

void PlaySound::Describe(engine::Description<PlaySound>& d) { d.Method("Play", &PlaySound::Play); }

void SetSoundMixerGroup::Awake() {
  if (auto* manager = AudioManager::Instance()) audioSource->output = manager->SoundMixerGroup();
}

void SetSoundMixerGroup::Describe(engine::Description<SetSoundMixerGroup>& d) {
  d.Needed("audioSource", &SetSoundMixerGroup::audioSource);
}

void SetMusicOnTrigger::Awake() { SpriteRenderer->SetEnabled(false); }

void SetMusicOnTrigger::Describe(engine::Description<SetMusicOnTrigger>& d) {
  d.Field("Index", &SetMusicOnTrigger::Index)
      .Needed("SpriteRenderer", &SetMusicOnTrigger::SpriteRenderer);
}

ENGINE_CLASS(PlaySoundOnCollide);
ENGINE_CLASS(PlayRandomSoundOnEnable);
ENGINE_CLASS(SoundPlayerGenericRandom);
ENGINE_CLASS(PlaySoundOnAwake);
ENGINE_CLASS(PlaySound);
ENGINE_CLASS(SetSoundMixerGroup);
ENGINE_CLASS(SetMusicOnTrigger);

}  // namespace
}  // namespace game
