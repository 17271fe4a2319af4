/*
 * Builds the lines of skill descriptions. The other value helpers end in the GetValueString that
 * takes a string, so its colour tags apply to them all; units such as "sec" are added after the
 * closing tag and keep the normal colour.
 */
#include "game/skills/SkillTexts.h"

#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/skills/bases/RankProgression.h"

namespace game {

std::string GetValueString(const std::string& key, const std::string& value) {
  return Localize(key) + ": <color=#D8EDFF>" + value + "</color>";
}

std::string GetValueString(const std::string& key, float value) {
  return GetValueString(key, std::to_string(ToInt(value)));
}

std::string GetDurationString(const std::string& key, float seconds) {
  return GetValueString(key, Format("{0:F2}", seconds)) + " " + Localize("sec");
}

std::string GetDamageTypeString(DamageType type) {
  return GetValueString("DamageType", Localize(type));
}

std::string GetDistanceString(float distance) {
  return GetValueString("Distance", distance) + " px.";
}

std::string ColorRank(const std::string& text, int rank, int reachedRank) {
  constexpr engine::Color grey{0.5f, 0.5f, 0.5f};
  // A rank equal to reachedRank counts as reached: with reachedRank 3, rank 3 gets its rarity's
  // colour and rank 4 is grey.
  return ColorString(text, rank > reachedRank ? grey : GetColor(GetRankRatity(rank)));
}

}  // namespace game
