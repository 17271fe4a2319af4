#pragma once

#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace game {

class Skill;

// One of the player's skill buttons, and the skill that the player has put there, if any.
class SkillSlot : public engine::Tracked {
 public:
  game::Skill* Skill() const { return skill.Get(); }
  bool HasSkill() const { return bool(skill); }
  void SetSkill(game::Skill* newSkill);
  // Call this when something other than the skill has changed, so that the slot is drawn anew.
  void CallChanged() { ChangedEvent(); }

  engine::Event<> ChangedEvent;
  engine::Event<> SkillChangedEvent;

 private:
  engine::Ref<game::Skill> skill;
};

}  // namespace game
