#pragma once

#include "engine/object/Event.h"
#include "engine/object/Ref.h"

namespace game {

class Skill;

// A button's place for a skill; it may be empty.
class SkillSlot : public engine::Tracked {
 public:
  game::Skill* Skill() const { return skill.Get(); }
  bool HasSkill() const { return bool(skill); }
  void SetSkill(game::Skill* newSkill);
  // For what shows the slot, when something else about it has changed.
  void CallChanged() { ChangedEvent(); }

  engine::Event<> ChangedEvent;
  engine::Event<> SkillChangedEvent;

 private:
  engine::Ref<game::Skill> skill;
};

}  // namespace game
