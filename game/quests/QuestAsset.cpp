/*
 * Answers questions about a quest's definition that don't depend on progress: who may take it,
 * what it involves, what it pays and how its goals read. The data comes from content through the
 * Describe methods and is then only read. Answers are worked out anew at each call from the
 * requirements, modules and steps, so nothing here has to be kept in step with them.
 */
#include "game/quests/QuestAsset.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/ClassMethods.h"
#include "game/items/kinds/QuestItem.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

ENGINE_CLASS(QuestAsset);

namespace {

// Passes an amount of 0, because a definition knows nothing of a player's progress.
std::string Describe(const QuestStepAsset& step) {
  std::string lines;
  for (const auto& goal : step.goalAssets) lines += goal->ToString(false, 0) + "\n";
  return lines;
}

}  // namespace

// Only RepeatableRealtime has a color of its own, cyan. Single and Repeatable share the orange.
engine::Color QuestTypeMethods::GetColor(QuestType type) {
  return type == QuestType::RepeatableRealtime ? engine::Color(0, 1, 1)
                                               : engine::Color(1, 0.6588235f, 0);
}

void QuestModule::Describe(engine::Description<QuestModule>& d) {
  d.Needed("npcName", &QuestModule::npcName)
      .Needed("locationAsset", &QuestModule::locationAsset)
      .Field("replicaText", &QuestModule::replicaText)
      .NamesText()
      .Field("actions", &QuestModule::actions);
}

void StartQuestModule::Describe(engine::Description<StartQuestModule>& d) { d.Base<QuestModule>(); }

void EndQuestModule::Describe(engine::Description<EndQuestModule>& d) {
  d.Base<QuestModule>().Field("goalText", &EndQuestModule::goalText).NamesText();
}

void QuestStepAsset::Describe(engine::Description<QuestStepAsset>& d) {
  d.Field("goalAssets", &QuestStepAsset::goalAssets);
}

bool QuestAsset::CanAccept(Player& player) const {
  // Without requirements, all_of is true and every player is accepted.
  return std::ranges::all_of(questRequirements,
                             [&player](const auto& each) { return each->Check(player); });
}

std::set<const ItemAsset*> QuestAsset::Things() const {
  std::vector<const ItemAsset*> all = startModule.Gifts();
  for (const QuestStepAsset& step : stepAssets) {
    for (const auto& goal : step.goalAssets) {
      all.push_back(goal->WantedItem());
      std::ranges::copy(goal->Gifts(), std::back_inserter(all));
    }
  }
  std::set<const ItemAsset*> things;
  for (const ItemAsset* each : all) {
    // The cast gives null for ordinary items and for null pointers, so both drop out here. The set
    // keeps an item once, even if the start gives it and a goal wants it. It is ordered by
    // address, so the order can differ between runs.
    if (dynamic_cast<const QuestItemBase*>(each)) things.insert(each);
  }
  return things;
}

std::string QuestAsset::Title() const { return "<color=#f3cf87>" + Localize(name) + "</color>"; }

int QuestAsset::RequiredLvl() const {
  int lvl = 0;
  // The player must meet all requirements, so the highest level decides: 5 and 12 give 12.
  for (const auto& each : questRequirements) lvl = std::max(lvl, each->RequiredLvl());
  return lvl;
}

std::vector<ItemAssetInfo> QuestAsset::GetRewards(const Player& player) const {
  return ClassMethods::Filter(player.Class(), rewardBasesInfo);
}

std::string QuestAsset::GetPrimaryObjectivesDescription() const {
  // The qualifier is needed: inside the class, plain Describe would find the static member
  // function instead of the helper above. The test for empty protects front(), which needs an
  // element.
  return stepAssets.empty() ? "" : game::Describe(stepAssets.front());
}

std::string QuestAsset::GetGoalsDescription() const {
  std::string lines;
  for (const QuestStepAsset& step : stepAssets) lines += game::Describe(step);
  return lines;
}

// Quest files set the fields by these quoted names, so whoever renames one must change the files
// as well.
void QuestAsset::Describe(engine::Description<QuestAsset>& d) {
  d.Needed("id", &QuestAsset::id)
      .Needed("name", &QuestAsset::name)
      .NamesText()
      .Field("type", &QuestAsset::type)
      .Field("cooldown", &QuestAsset::cooldown)
      .Field("chapter", &QuestAsset::chapter)
      .Field("isLegacy", &QuestAsset::isLegacy)
      .Field("questRequirements", &QuestAsset::questRequirements)
      .Field("startModule", &QuestAsset::startModule)
      .Field("endModule", &QuestAsset::endModule)
      .Needed("stepAssets", &QuestAsset::stepAssets)
      .Field("rewardBasesInfo", &QuestAsset::rewardBasesInfo);
}

}  // namespace game
