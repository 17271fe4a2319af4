/*
 * Lets a skill's object or its children react to a cast by setting an animator trigger, playing a
 * sound or raising an event. TryCall in the base class compares the current step with eventType
 * and runs Call only on a match, so the classes here override just Call. Each Describe names the
 * base class first, so that eventType can be set beside the fields of the class itself.
 */
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/Skill.h"

namespace game {
namespace {

class SetTrigger : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<SetTrigger>& d) {
    d.Base<SkillCallbackReceiver>().Field("name", &SetTrigger::name);
  }

 protected:
  void Call(Skill& skill) override { skill.Animator().SetTrigger(name); }

 private:
  std::string name;
};
ENGINE_CLASS(SetTrigger);

// Plays a sound at the position of this component.
class PlaySkillSound : public SkillCallbackReceiver, public ClipSettings {
 public:
  // The field belongs to ClipSettings, so a default that differs from it has to be assigned in the
  // constructor.
  PlaySkillSound() { pitchRange = {0.95f, 1.05f}; }

  static void Describe(engine::Description<PlaySkillSound>& d) {
    d.Base<SkillCallbackReceiver>()
        .Field("sound", &PlaySkillSound::sound)
        .Field("volume", &PlaySkillSound::volume)
        .Field("pitchRange", &PlaySkillSound::pitchRange);
  }

 protected:
  void Call(Skill&) override { PlayClip(Object().Position()); }
};
ENGINE_CLASS(PlaySkillSound);

// Plays a random sound from a group, at the position of this component.
class PlaySkillSoundGroup : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<PlaySkillSoundGroup>& d) {
    d.Base<SkillCallbackReceiver>()
        .Needed("soundGroup", &PlaySkillSoundGroup::soundGroup)
        .Field("volume", &PlaySkillSoundGroup::volume)
        .Field("pitchRange", &PlaySkillSoundGroup::pitchRange);
  }

 protected:
  void Call(Skill&) override {
    // The settings are built anew for each call, so each cast draws its own sound, while volume
    // and pitch range stay the same.
    ClipSettings{soundGroup->GetRandom(), volume, pitchRange}.PlayClip(Object().Position());
  }

 private:
  // Call uses this without a null check, so Describe lists it as Needed.
  engine::Ref<SoundGroup> soundGroup;
  float volume = 1;
  engine::Vector2 pitchRange{1, 1};
};
ENGINE_CLASS(PlaySkillSoundGroup);

// Raises an event. The JSON lists the methods that this event calls.
class SkillEvent : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<SkillEvent>& d) {
    d.Base<SkillCallbackReceiver>().Field("happened", &SkillEvent::happened);
  }

 protected:
  void Call(Skill&) override { happened(); }

 private:
  engine::AuthoredEvent<> happened;
};
ENGINE_CLASS(SkillEvent);

}  // namespace
}  // namespace game
