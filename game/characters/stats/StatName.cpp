/*
 * Answers questions about a stat from one table, built from StatTable.inc on first use and
 * constant afterwards. Rows holds the stats in the order of the table, and RowOf finds a row by
 * its number through an index of pointers into Rows. Most getters just read one field of that row,
 * so a new property needs a field in StatRow and a getter. The table must contain a row for
 * Undefined, because RowOf falls back to it.
 */
#include "game/characters/stats/StatName.h"

#include <algorithm>
#include <map>
#include <unordered_map>
#include <vector>

namespace game {
namespace {

constexpr float highest = StatDefaultValues::highest;

// The STAT macro fills name and text by designated initializers, so the rest of a table row must
// name its fields, too, in the order declared here.
struct StatRow {
  StatName name;
  const char* text;
  StatDefaultValues defaults = {};
  float score = 0;
  float percentScore = 0;
  const char* icon = nullptr;
  bool isPercentage = false;
  bool isLevelIndependent = false;
  bool hasSign = true;
  std::vector<StatName> parts = {};  // see CombinedParts
  int order = 0;                     // see GetOrder; computed from the row's position
};

const std::vector<StatRow>& Rows() {
  static const auto rows = [] {
    std::vector<StatRow> all{
#define STAT(Name, Number, ...) {.name = StatName::Name, .text = #Name __VA_OPT__(, ) __VA_ARGS__},
#include "game/characters/stats/StatTable.inc"
#undef STAT
    };
    auto undefined = std::ranges::find(all, StatName::Undefined, &StatRow::name);
    const int listed = static_cast<int>(undefined - all.begin());
    int place = listed;
    for (StatRow& row : all) {
      // Rows before Undefined count down to 1; Undefined and those after it share one very low
      // number. With three rows before it, the orders are 3, 2, 1, then INT32_MIN + 3.
      row.order = place > 0 ? place : INT32_MIN + listed;
      --place;
    }
    return all;
  }();
  return rows;
}

// Damaged save files may contain numbers that belong to no stat. Such a number counts as Undefined.
const StatRow& RowOf(StatName name) {
  static const auto byName = [] {
    std::unordered_map<StatName, const StatRow*> all;
    for (const StatRow& row : Rows()) all.emplace(row.name, &row);
    return all;
  }();
  auto found = byName.find(name);
  return *(found == byName.end() ? byName.at(StatName::Undefined) : found->second);
}

}  // namespace

const engine::EnumNames<StatName>& EnumNamesOf(StatName) {
  static const auto names = [] {
    engine::EnumNames<StatName> all;
    for (const StatRow& row : Rows()) all.emplace_back(row.name, row.text);
    return all;
  }();
  return names;
}

const std::string& ToStringCached(StatName name) {
  static std::map<StatName, std::string> texts;
  // Nodes of a map stay in place, so returned references remain valid when more names are added. A
  // number without a name is shown as its digits.
  auto [text, isNew] = texts.try_emplace(name);
  if (isNew) {
    text->second = engine::NameOf(name);
    if (text->second.empty()) text->second = std::to_string(static_cast<int>(name));
  }
  return text->second;
}

const StatDefaultValues& GetDefaultValues(StatName name) { return RowOf(name).defaults; }
float GetDefaultBaseValue(StatName name) { return GetDefaultValues(name).baseValue; }

bool IsAttribute(StatName name) {
  // Compares numbers, so attributes need numbers from Strength to Intelligence, and no other stat
  // may have one in between.
  return name >= StatName::Strength && name <= StatName::Intelligence;
}

std::span<const StatName> CombinedParts(StatName name) { return RowOf(name).parts; }

bool Contains(StatName name, StatName other) {
  // Searches parts of parts as well, so the table must not let a stat contain itself. The relation
  // has one direction: Damage contains MinDamage, but MinDamage doesn't contain Damage.
  return name == other || std::ranges::any_of(CombinedParts(name), [other](StatName part) {
           return Contains(part, other);
         });
}

float GetScore(StatName name) { return RowOf(name).score; }
float GetPercentScore(StatName name) { return RowOf(name).percentScore; }
bool IsPersantage(StatName name) { return RowOf(name).isPercentage; }
bool IsLevelIndependent(StatName name) { return RowOf(name).isLevelIndependent; }
bool RequireSign(StatName name) { return RowOf(name).hasSign; }
bool HasIconCode(StatName name) { return RowOf(name).icon != nullptr; }

std::string GetIconCode(StatName name) {
  const char* icon = RowOf(name).icon;
  return std::string("<sprite name=") + (icon ? icon : "Damage") + ">";
}

engine::Color GetColor(StatName name) {
  return engine::Color::Hex(IsAttribute(name) ? 0xCBBB82 : 0x858AA0);
}

int GetOrder(StatName name) { return RowOf(name).order; }

}  // namespace game
