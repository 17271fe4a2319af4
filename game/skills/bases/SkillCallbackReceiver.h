#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

class Skill;

// The moments of a cast at which a SkillCallbackReceiver can act, for example play a sound.
ENGINE_ENUM(SkillEventType, int, OnBeforeCast, OnBeforeAction, OnAfterAction, OnAfterCast);

// A component that does something at one step of each cast of a skill. It is set in the JSON, on
// the skill's object or its children. SkillCallbacks.cpp has the kinds that content uses.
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

}  // namespace game
