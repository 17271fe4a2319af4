/*
 * Describes two goals whose progress is added from outside. TalkGoalAsset hands its NPC and text
 * to a TalkModule, while MessageGoalAsset keeps the empty module list of GoalAsset.
 */
#include "game/quests/goals/TalkGoal.h"

#include "engine/content/Describe.h"
#include "game/world/locations/LocationAsset.h"

namespace game {

ENGINE_CLASS(TalkGoalAsset);

GoalAsset::Modules TalkGoalAsset::GetGoalModules() const {
  Modules modules;
  modules.push_back(std::make_unique<TalkModule>(npcName, replicaText));
  return modules;
}

void TalkGoalAsset::Describe(engine::Description<TalkGoalAsset>& d) {
  d.Base<GoalAsset>()
      .Needed("npcName", &TalkGoalAsset::npcName)
      .Needed("locationAsset", &TalkGoalAsset::locationAsset)
      .Field("replicaText", &TalkGoalAsset::replicaText)
      .NamesText()
      .Field("actions", &TalkGoalAsset::actions);
}

namespace {

// Doesn't override ToStringLegacy, so without a text of its own the player's line for this goal is
// empty.
class MessageGoalAsset : public GoalAsset {
 public:
  Locations LocationAssets() const override {
    return locationAsset ? Locations{locationAsset} : Locations{};
  }

  static void Describe(engine::Description<MessageGoalAsset>& d) {
    d.Base<GoalAsset>().Field("locationAsset", &MessageGoalAsset::locationAsset);
  }

 private:
  engine::Ref<LocationAsset> locationAsset;
};
ENGINE_CLASS(MessageGoalAsset);

}  // namespace
}  // namespace game
