// Values of a skill that passive skills, equipment and ranks can change.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/characters/stats/StatModifier.h"

namespace game {

// One change of a skill's value. "Value" is an amount for the type Flat, and a percentage for all
// other types. The source is the object that made the change and can remove it later.
struct SkillValueModifier {
  float Value = 0;
  game::ModifierType ModifierType = game::ModifierType::Flat;
  const void* Source = nullptr;
};

// One value of a skill, with its modifiers. Computed like a character's stat, but without limits.
// Modifier types that only items use have no effect.
class SkillStat {
 public:
  explicit SkillStat(std::string statName = "", float base = 0)
      : value(base), name(std::move(statName)), baseValue(base) {}

  const std::string& Name() const { return name; }
  float Value() const { return value; }
  operator float() const { return value; }

  void AddModifier(const SkillValueModifier& modifier);
  void RemoveAllModifiers(const void* source);

 private:
  void Calculate();

  float value;
  std::string name;
  float baseValue;
  std::vector<SkillValueModifier> modifiers;
};

// Finds the values of one skill by their names. The values themselves are members of the skill.
class SkillStats {
 public:
  // Does nothing if there is already a value with this name.
  void AddStat(SkillStat& stat);
  bool HasStat(std::string_view name) const { return GetStat(name) != nullptr; }
  // Null when the skill has no such value.
  SkillStat* GetStat(std::string_view name) const;

 private:
  std::vector<SkillStat*> stats;
};

}  // namespace game
