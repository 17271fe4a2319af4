#pragma once

#include <vector>

#include "engine/content/Asset.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"

namespace game {

class Character;
class Skill;
class SkillBaseId;
enum class SkillUnavailabilityReason : int;

// Base of active skills that belong to a rune. Not used yet: all existing runes have passive
// skills.
class RuneSkill : public engine::Component {
 public:
  // Call Initialize first, then Terminate, then Initialize again, and so on. In any other order
  // they throw std::logic_error.
  void Initialize(Character& character);
  void Terminate();

  bool Interruptable() const { return false; }
  bool CanBeUsed(SkillUnavailabilityReason& reason) const;
  bool CanBeUsedWithoutCast() const { return false; }
  engine::Routine GetCastRoutine() { return CastRoutine(); }

 protected:
  virtual void OnInitialize() = 0;
  virtual void OnTerminate() = 0;
  virtual engine::Routine CastRoutine() = 0;

  Character& Owner() const { return *owner; }

 private:
  engine::Ref<Character> owner;
  bool initialized = false;
  bool terminated = false;
};

// Finds the template of a skill by the skill's identity.
class RuneSkillTemplates : public engine::Asset {
 public:
  // Returns an empty reference if this list has no template for the skill.
  engine::TemplateOf<Skill> GetTemplate(const SkillBaseId& identity) const;

  static void Describe(engine::Description<RuneSkillTemplates>& d);

 private:
  std::vector<engine::TemplateOf<Skill>> skillTemplates;
};

}  // namespace game
