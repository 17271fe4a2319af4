/*
 * Ties the fields of the quest tree classes to their names in content, and creates goal modules
 * from their assets. Each GetModule returns a module that refers back to the asset it came from,
 * and GoalAsset::GetModules collects one from each module asset of the goal. The registrations at
 * the end give the classes their names in content.
 */
#include "game/quests/deprecated/QuestDescriptions.h"

#include "engine/content/Describe.h"
#include "game/characters/Tag.h"
#include "game/people/NPCName.h"
#include "game/world/locations/LocationAsset.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game::QuestsV2 {

void KillGoalModuleAsset::Describe(engine::Description<KillGoalModuleAsset>& d) {
  d.Needed("enemyTag", &KillGoalModuleAsset::enemyTag)
      .Needed("difficulties", &KillGoalModuleAsset::difficulties);
}

bool KillGoalModuleAsset::SupportsDifficulty(const LocationDifficulty* difficulty) const {
  // The null test has to come first, because Contains gets the dereferenced pointer.
  return !difficulty || difficulties->Contains(*difficulty);
}

std::unique_ptr<GoalModule> KillGoalModuleAsset::GetModule() const {
  // The module keeps a Ref to this asset and not a copy of its fields, so the asset must still
  // exist when Asset() is called.
  return std::make_unique<KillGoalModule>(*this);
}

void MessageReceiverModuleAsset::Describe(engine::Description<MessageReceiverModuleAsset>& d) {
  d.Field("Message", &MessageReceiverModuleAsset::Message)
      .Field("Parameter", &MessageReceiverModuleAsset::Parameter);
}

std::unique_ptr<GoalModule> MessageReceiverModuleAsset::GetModule() const {
  return std::make_unique<MessageReceiverModule>(*this);
}

void TalkModuleAsset::Describe(engine::Description<TalkModuleAsset>& d) {
  d.Field("NpcName", &TalkModuleAsset::NpcName)
      .Field("replica", &TalkModuleAsset::replica)
      .Field("FinishQuest", &TalkModuleAsset::FinishQuest);
}

std::unique_ptr<GoalModule> TalkModuleAsset::GetModule() const {
  return std::make_unique<TalkModule>(*this);
}

void GoalAsset::Describe(engine::Description<GoalAsset>& d) {
  d.Field("requiredAmount", &GoalAsset::requiredAmount)
      .Field("text", &GoalAsset::text)
      .Field("locationAssets", &GoalAsset::locationAssets);
}

// The list of assets is searched for once, but the modules are new: with 3 module assets, two
// calls give 6 separate modules. Module assets added after the first call are not found. Without
// any, the result is empty.
std::vector<std::unique_ptr<GoalModule>> GoalAsset::GetModules() {
  std::vector<std::unique_ptr<GoalModule>> modules;
  for (const GoalModuleAsset* each : moduleAssets.Of(*this)) modules.push_back(each->GetModule());
  return modules;
}

void QuestAsset::Describe(engine::Description<QuestAsset>& d) {
  d.Field("minLvl", &QuestAsset::minLvl)
      .Field("requiredFinished", &QuestAsset::requiredFinished)
      .Field("repeatable", &QuestAsset::repeatable)
      .Field("localizationAsset", &QuestAsset::localizationAsset)
      .Field("startNPCName", &QuestAsset::startNPCName)
      .Field("locationAsset", &QuestAsset::locationAsset);
}

namespace {

// The "QuestsV2." prefix keeps names such as QuestAsset and GoalAsset apart from the classes of
// the same name in namespace game.
template <class T>
using Registration = engine::ClassRegistration<T>;
const Registration<KillGoalModuleAsset> kill("QuestsV2.KillGoalModuleAsset");
const Registration<MessageReceiverModuleAsset> message("QuestsV2.MessageReceiverModuleAsset");
const Registration<TalkModuleAsset> talk("QuestsV2.TalkModuleAsset");
const Registration<GoalAsset> goal("QuestsV2.GoalAsset");
const Registration<QuestStepAsset> step("QuestsV2.QuestStepAsset");
const Registration<QuestAsset> quest("QuestsV2.QuestAsset");

}  // namespace
}  // namespace game::QuestsV2
