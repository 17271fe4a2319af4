/*
 * Turns a goal's data into the lines that the player reads, and runs the actions of a talk.
 * ToString prefers the goal's own text and falls back to the virtual ToStringLegacy, for which
 * subclasses can use DescribeAmount and GetLocationsText. The defaults here suit a goal that has
 * no modules, actions or text.
 */
#include "game/quests/goals/GoalAsset.h"

#include "engine/content/Describe.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/quests/goals/GoalModule.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

GoalAsset::~GoalAsset() = default;

void GoalAsset::Describe(engine::Description<GoalAsset>& d) {
  d.Needed("name", &GoalAsset::name)
      .Field("requiredAmount", &GoalAsset::requiredAmount)
      .Field("text", &GoalAsset::text)
      .NamesText();
}

GoalAsset::Modules GoalAsset::GetGoalModules() const { return {}; }

bool GoalAsset::CallActions(Player& player) const {
  const QuestActions* actions = Actions();
  // Without actions nothing can fail, so the talk counts.
  return !actions || game::CallActions(*actions, player);
}

std::vector<const ItemAsset*> GoalAsset::Gifts() const {
  return Actions() ? game::Gifts(*Actions()) : std::vector<const ItemAsset*>{};
}

std::string GoalAsset::ToString(bool inProgress, int currentAmount) const {
  if (!text.IsSet()) return ToStringLegacy(inProgress, currentAmount);
  std::string line = text.GetLocalizedValue();
  const bool isDone = currentAmount >= requiredAmount;
  // A goal that needs only 1 gets no counter, since "(0/1)" would tell the player nothing.
  const bool isCounted = inProgress && !isDone && requiredAmount > 1;
  // Remove the number from texts like "Bring carrots: 2" if the progress "(1/2)" follows anyway.
  constexpr std::string_view numberAtEnd = ": {0}";
  // With "Bring carrots: {0}", 1 of 2 in progress gives "Bring carrots (1/2)", while the finished
  // goal keeps its number: "Bring carrots: 2".
  if (isCounted && line.ends_with(numberAtEnd)) line.resize(line.size() - numberAtEnd.size());
  if (line.find("{0}") != line.npos) {
    // A completed goal is shown in one color as a whole, so its number gets no color of its own.
    line = Format(line, Format(isDone ? "{0}" : "<color=white>{0}</color>", requiredAmount));
  }
  if (isDone) return "<color=green><s>" + line + "</s></color>";
  if (!isCounted) return line;
  return line + Format(" <color=yellow>({0}/{1})</color>", currentAmount, requiredAmount);
}

std::string GoalAsset::ToStringLegacy(bool, int) const { return ""; }

std::string GoalAsset::DescribeAmount(const std::string& whatKey, const std::string& doneKey,
                                      const std::string& doKey, bool inProgress,
                                      int currentAmount) const {
  if (!inProgress) {
    return Format("{0} - {1} <color=white>{2}</color>", Localize(whatKey),
                  Localize(doKey, LetterCase::Lower), requiredAmount);
  }
  // Prints currentAmount as it comes. A subclass whose count can exceed requiredAmount must limit
  // it first, as CollectFromMobsGoalBase does.
  return Format("{0} - {1} <color=white>{2} / {3}</color>", Localize(whatKey),
                Localize(doneKey, LetterCase::Lower), currentAmount, requiredAmount);
}

std::string GoalAsset::GetLocationsText() const {
  std::string names;
  for (const auto& location : LocationAssets()) {
    // The first name gets a leading space to part it from the "AtLocation" text put before it
    // below.
    names += (names.empty() ? " " : ", ") + Localize(location->Name());
  }
  return names.empty() ? "" : Localize("AtLocation", LetterCase::Lower) + names;
}

}  // namespace game
