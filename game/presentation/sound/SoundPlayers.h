// Play sounds when something happens to their object: one clip, whose pitch is drawn each time, or
// a clip that is drawn from a group.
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

// Where a sound is heard: everywhere, or from the player's place.
ENGINE_ENUM(PlayType, int, Global, Distance);

// A moment in an object's life.
ENGINE_ENUM(EngineMethod, int, OnWake, OnEnabled, OnFirstFrame, OnEveryFrame, OnDisabled,
            OnDestroyed);

// Several clips that mean the same.
class SoundGroup : public engine::Asset {
 public:
  std::vector<engine::Ref<engine::AudioClip>> audioClips;

  int Count() const { return static_cast<int>(audioClips.size()); }
  // Never the same twice in a row, if there are others.
  engine::Ref<engine::AudioClip> GetRandom() const;
  void PlayRandom(float volume);

  static void Describe(engine::Description<SoundGroup>& d);

 private:
  mutable int last = 0;
};

// A clip, and how it is to be played.
struct ClipSettings {
  engine::Ref<engine::AudioClip> sound;
  float volume = 1;
  engine::Vector2 pitchRange{1, 1};  // from the lowest to the highest

  void PlayClip() const;
  void PlayClip(engine::Vector2 position) const;
};

// A group, of which one clip is drawn each time.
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

// Everywhere, when called.
class SoundPlayer : public SoundPlayerBase, public ClipSettings {
 public:
  void Play() override { PlayClip(); }
  static void Describe(engine::Description<SoundPlayer>& d);
};

// At each click of the button on its object. Without a clip of its own, as all buttons sound.
class SoundPlayerButtonClick : public SoundPlayer {
 public:
  void Play() override;
  static void Describe(engine::Description<SoundPlayerButtonClick>& d);

 protected:
  void Awake() override;
};

// At each click on its object.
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

// From its own place, when called.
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

// By itself, as long as its object is there: birds, a fire, a hammer.
class SoundPlayerNowAndThen : public SoundPlayerBase, public GroupSettings {
 public:
  PlayType playType = PlayType::Global;
  engine::Vector2 pause{8, 20};  // seconds from one to the next, at least and at most
  void Play() override;
  static void Describe(engine::Description<SoundPlayerNowAndThen>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  float untilNext = 0;
};

// Whenever the event happens that it names.
class SoundPlayerGeneric : public EventSubscriber, public ClipSettings {
 public:
  PlayType playType = PlayType::Global;
  void Play() { OnInvoke(); }
  static void Describe(engine::Description<SoundPlayerGeneric>& d);

 protected:
  void OnInvoke() override;
};

// Changes the music.
class MusicCaller : public Caller {
 public:
  engine::Ref<AudioBase> audioBase;
  static void Describe(engine::Description<MusicCaller>& d);

 protected:
  void CallInternal() override;
};

}  // namespace game
