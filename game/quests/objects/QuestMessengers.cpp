#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/quests/QuestNote.h"

namespace game {
namespace {

// Adds progress to a goal when an event in a content file (JSON) calls Trigger, for example after
// the last wave of a fight.
class GoalMessager : public engine::Component {
 public:
  void Trigger() {
    QuestNote& note = QuestNote::Of(*Player::Current());
    Goal* goal = note.FindGoalInProgress(*questInProgress, questGoalName);
    if (goal) goal->AddAmount(amount);
  }

  static void Describe(engine::Description<GoalMessager>& d) {
    d.Needed("questInProgress", &GoalMessager::questInProgress)
        .Needed("questGoalName", &GoalMessager::questGoalName)
        .Field("amount", &GoalMessager::amount)
        .Method("Trigger", &GoalMessager::Trigger);
  }

 private:
  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
  int amount = 1;
};
ENGINE_CLASS(GoalMessager);

}  // namespace
}  // namespace game
