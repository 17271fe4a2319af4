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

// An active skill that would sit in a rune. There is no such rune yet: those that exist bring
// passive skills.
class RuneSkill : public engine::Component {
 public:
  // Both throw when they come out of turn.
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

// Finds the template of a skill that is only known by its identity.
class RuneSkillTemplates : public engine::Asset {
 public:
  // None when no template has it.
  engine::TemplateOf<Skill> GetTemplate(const SkillBaseId& identity) const;

  static void Describe(engine::Description<RuneSkillTemplates>& d);

 private:
  std::vector<engine::TemplateOf<Skill>> skillTemplates;
};

}  // namespace game
