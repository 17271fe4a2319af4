// Values of skills that passive skills, gear and ranks change from outside.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/characters/stats/StatModifier.h"

namespace game {

// One change of one value. Per cent for kinds that aren't flat. Whoever makes it names itself as
// the source, to take it away later.
struct SkillValueModifier {
  float Value = 0;
  game::ModifierType ModifierType = game::ModifierType::Flat;
  const void* Source = nullptr;
};

// Computed like a character's stat, without limits; kinds of modifiers that stand on items only
// change nothing.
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

// The values of one skill by their names. They belong to the skill and live as long as it does.
class SkillStats {
 public:
  // The first of a name stays.
  void AddStat(SkillStat& stat);
  bool HasStat(std::string_view name) const { return GetStat(name) != nullptr; }
  // Null when there is none.
  SkillStat* GetStat(std::string_view name) const;

 private:
  std::vector<SkillStat*> stats;
};

}  // namespace game
