// Components that play a sound when something happens to their object. They play either one clip,
// each time with a random pitch, or a random clip from a group.
#pragma once

#include <vector>

#include "engine/canvas/PointerEvents.h"
#include "engine/content/Asset.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/EventReference.h"
#include "game/presentation/hooks/Caller.h"

namespace engine {
class AudioClip;
}

namespace game {

class AudioBase;

// Global sounds are equally loud everywhere. Distance sounds come from the position of the
// component's object.
ENGINE_ENUM(PlayType, int, Global, Distance);

// The moment in an object's life at which a SoundPlayerEngineMethod plays. OnEveryFrame never plays
// anything.
ENGINE_ENUM(EngineMethod, int, OnWake, OnEnabled, OnFirstFrame, OnEveryFrame, OnDisabled,
            OnDestroyed);

// Clips for the same purpose, from which one is chosen at random.
class SoundGroup : public engine::Asset {
 public:
  std::vector<engine::Ref<engine::AudioClip>> audioClips;

  int Count() const { return static_cast<int>(audioClips.size()); }
  // Never returns the same clip twice in a row, unless there is only one.
  engine::Ref<engine::AudioClip> GetRandom() const;
  void PlayRandom(float volume);

  static void Describe(engine::Description<SoundGroup>& d);

 private:
  mutable int last = 0;
};

struct ClipSettings {
  engine::Ref<engine::AudioClip> sound;
  float volume = 1;
  engine::Vector2 pitchRange{1, 1};  // the pitch is chosen at random between these

  void PlayClip() const;
  void PlayClip(engine::Vector2 position) const;
};

// A group of clips. Each time, one of them is chosen at random.
struct GroupSettings {
  engine::Ref<SoundGroup> soundGroup;
  float volume = 1;

  void PlayClip() const;
  void PlayClip(engine::Vector2 position) const;
};

class SoundPlayerBase : public engine::Component {
 public:
  virtual void Play() = 0;
  static void Describe(engine::Description<SoundPlayerBase>& d);
};

// Plays its clip when Play is called, equally loud everywhere.
class SoundPlayer : public SoundPlayerBase, public ClipSettings {
 public:
  void Play() override { PlayClip(); }
  static void Describe(engine::Description<SoundPlayer>& d);
};

// Plays its clip whenever the button on its object is clicked. Without a clip, plays the usual
// sound of buttons.
class SoundPlayerButtonClick : public SoundPlayer {
 public:
  void Play() override;
  static void Describe(engine::Description<SoundPlayerButtonClick>& d);

 protected:
  void Awake() override;
};

class SoundPlayerClick : public SoundPlayer, public engine::IPointerClick {
 public:
  void OnPointerClick(const engine::PointerEvent&) override { Play(); }
  static void Describe(engine::Description<SoundPlayerClick>& d);
};

class SoundPlayerEngineMethod : public SoundPlayer {
 public:
  EngineMethod engineMethod = EngineMethod::OnWake;
  static void Describe(engine::Description<SoundPlayerEngineMethod>& d);

 protected:
  void Awake() override { PlayAt(EngineMethod::OnWake); }
  void OnEnable() override { PlayAt(EngineMethod::OnEnabled); }
  void Start() override { PlayAt(EngineMethod::OnFirstFrame); }
  void OnDisable() override { PlayAt(EngineMethod::OnDisabled); }
  void OnDestroy() override { PlayAt(EngineMethod::OnDestroyed); }

 private:
  void PlayAt(EngineMethod moment);
};

// Plays its clip when Play is called. The sound comes from the position of its object.
class SoundPlayerDistance : public SoundPlayerBase, public ClipSettings {
 public:
  void Play() override;
  static void Describe(engine::Description<SoundPlayerDistance>& d);
};

class SoundPlayerDistanceOnEnable : public SoundPlayerDistance {
 public:
  static void Describe(engine::Description<SoundPlayerDistanceOnEnable>& d);

 protected:
  void OnEnable() override { Play(); }
};

class SoundPlayerRandom : public SoundPlayerBase, public GroupSettings {
 public:
  void Play() override { PlayClip(); }
  static void Describe(engine::Description<SoundPlayerRandom>& d);
};

class SoundPlayerDistanceRandom : public SoundPlayerBase, public GroupSettings {
 public:
  void Play() override;
  static void Describe(engine::Description<SoundPlayerDistanceRandom>& d);
};

// Plays a sound from time to time while its object is active, such as birds, a fire or a hammer.
class SoundPlayerNowAndThen : public SoundPlayerBase, public GroupSettings {
 public:
  PlayType playType = PlayType::Global;
  engine::Vector2 pause{8, 20};  // seconds between two sounds, at least and at most
  void Play() override;
  static void Describe(engine::Description<SoundPlayerNowAndThen>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  float untilNext = 0;
};

// Plays its clip whenever the event of its eventReference is raised.
class SoundPlayerGeneric : public EventSubscriber, public ClipSettings {
 public:
  PlayType playType = PlayType::Global;
  void Play() { OnInvoke(); }
  static void Describe(engine::Description<SoundPlayerGeneric>& d);

 protected:
  void OnInvoke() override;
};

// Changes the music at the moment that is set as callType in the JSON (see Caller).
class MusicCaller : public Caller {
 public:
  engine::Ref<AudioBase> audioBase;
  static void Describe(engine::Description<MusicCaller>& d);

 protected:
  void CallInternal() override;
};

}  // namespace game
