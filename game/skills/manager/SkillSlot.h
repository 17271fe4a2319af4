#pragma once

#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace game {

class Skill;

// The skill that belongs to one of the player's buttons, or none.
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
