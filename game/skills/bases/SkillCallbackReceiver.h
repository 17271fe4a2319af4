// Components that do something at one step of each cast of a skill, such as playing a sound. They
// are set in the JSON, on the skill's object or its children.
#pragma once

#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/Skill.h"

namespace game {

class SkillCallbackReceiver : public engine::Component {
 public:
  void TryCall(Skill& caller, SkillEventType step) {
    if (step == eventType) Call(caller);
  }

  static void Describe(engine::Description<SkillCallbackReceiver>& d);

 protected:
  virtual void Call(Skill& skill) = 0;

 private:
  SkillEventType eventType = SkillEventType::OnBeforeCast;
};

class SetTrigger : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<SetTrigger>& d);

 protected:
  void Call(Skill& skill) override;

 private:
  std::string name;
};

// Plays a sound at the position of this component.
class PlaySkillSound : public SkillCallbackReceiver, public ClipSettings {
 public:
  PlaySkillSound() { pitchRange = {0.95f, 1.05f}; }

  static void Describe(engine::Description<PlaySkillSound>& d);

 protected:
  void Call(Skill& skill) override;
};

// Plays a random sound from a group, at the position of this component.
class PlaySkillSoundGroup : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<PlaySkillSoundGroup>& d);

 protected:
  void Call(Skill& skill) override;

 private:
  engine::Ref<SoundGroup> soundGroup;
  float volume = 1;
  engine::Vector2 pitchRange{1, 1};
};

// Raises an event. The JSON lists the methods that this event calls.
class SkillEvent : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<SkillEvent>& d);

 protected:
  void Call(Skill&) override { happened(); }

 private:
  engine::AuthoredEvent<> happened;
};

}  // namespace game
