// SkillCallbackReceivers that no JSON file uses at present. Those in use are in
// SkillCallbacks.cpp.
#include <string>

#include "engine/content/Describe.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/skills/Skill.h"
#include "game/skills/bases/SkillCallbackReceiver.h"

namespace game {
namespace {

// Plays an animation of the skill's owner.
class PlayAnimation : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<PlayAnimation>& d) {
    d.Base<SkillCallbackReceiver>().Field("animationName", &PlayAnimation::animationName);
  }

 protected:
  void Call(Skill& skill) override { skill.Animator().Play(animationName); }

 private:
  std::string animationName;
};
ENGINE_CLASS(PlayAnimation);

class ResetTrigger : public SkillCallbackReceiver {
 public:
  static void Describe(engine::Description<ResetTrigger>& d) {
    d.Base<SkillCallbackReceiver>().Field("name", &ResetTrigger::name);
  }

 protected:
  void Call(Skill& skill) override { skill.Animator().ResetTrigger(name); }

 private:
  std::string name;
};
ENGINE_CLASS(ResetTrigger);

}  // namespace
}  // namespace game
