#include "game/skills/bases/SkillCallbackReceiver.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/CharacterAnimator.h"

namespace game {

ENGINE_CLASS(SkillCallbackReceiver);
ENGINE_CLASS(SetTrigger);
ENGINE_CLASS(PlaySkillSound);
ENGINE_CLASS(PlaySkillSoundGroup);
ENGINE_CLASS(SkillEvent);

void SkillCallbackReceiver::Describe(engine::Description<SkillCallbackReceiver>& d) {
  d.Field("eventType", &SkillCallbackReceiver::eventType);
}

void SetTrigger::Describe(engine::Description<SetTrigger>& d) {
  d.Base<SkillCallbackReceiver>().Field("name", &SetTrigger::name);
}
void SetTrigger::Call(Skill& skill) { skill.Animator().SetTrigger(name); }

void PlaySkillSound::Describe(engine::Description<PlaySkillSound>& d) {
  d.Base<SkillCallbackReceiver>()
      .Field("sound", &PlaySkillSound::sound)
      .Field("volume", &PlaySkillSound::volume)
      .Field("pitchRange", &PlaySkillSound::pitchRange);
}
void PlaySkillSound::Call(Skill&) { PlayClip(Object().Position()); }

void PlaySkillSoundGroup::Describe(engine::Description<PlaySkillSoundGroup>& d) {
  d.Base<SkillCallbackReceiver>()
      .Needed("soundGroup", &PlaySkillSoundGroup::soundGroup)
      .Field("volume", &PlaySkillSoundGroup::volume)
      .Field("pitchRange", &PlaySkillSoundGroup::pitchRange);
}
void PlaySkillSoundGroup::Call(Skill&) {
  ClipSettings{soundGroup->GetRandom(), volume, pitchRange}.PlayClip(Object().Position());
}

void SkillEvent::Describe(engine::Description<SkillEvent>& d) {
  d.Base<SkillCallbackReceiver>().Field("happened", &SkillEvent::happened);
}

}  // namespace game
