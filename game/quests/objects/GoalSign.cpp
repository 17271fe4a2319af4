#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/quests/QuestNote.h"
#include "game/quests/objects/QuestInteractable.h"

namespace game {
namespace {

// Shows on a sign how many objects the player still has to use for a goal, and whether they are
// near the sign, elsewhere in the location, or both. While the goal isn't in progress, the sign
// shows the text that its content file (JSON) sets.
class GoalSign : public engine::Component {
 public:
  static void Describe(engine::Description<GoalSign>& d) {
    d.Needed("questInProgress", &GoalSign::questInProgress)
        .Needed("questGoalName", &GoalSign::questGoalName)
        .Needed("leftKey", &GoalSign::leftKey)
        .NamesText()
        .Needed("hereKey", &GoalSign::hereKey)
        .NamesText()
        .Needed("elsewhereKey", &GoalSign::elsewhereKey)
        .NamesText();
  }

 protected:
  void Start() override {
    QuestNote::Of(*Player::Current()).ChangedEvent.Add(this, &GoalSign::OnChanged);
  }
  // Write the text here, and not when the quest log raises its event. At that moment, the object
  // that the player has just used doesn't count as used yet.
  void LateUpdate() override {
    if (std::exchange(isStale, false)) Write();
  }

 private:
  void OnChanged() { isStale = true; }

  void Write() {
    constexpr float near = 400;
    const Goal* goal =
        QuestNote::Of(*Player::Current()).FindGoalInProgress(*questInProgress, questGoalName);
    if (!goal) return RequireComponent<Localizer>(*this).Localize();
    const int left = goal->RequiredAmount() - goal->CurrentAmount();
    int here = 0;
    for (const auto* each : Object().Scene().FindAll<QuestInteractable>()) {
      if (!each->IsWantedFor(*questInProgress, questGoalName)) continue;
      if (Distance(each->Object().Position(), Object().Position()) < near) ++here;
    }
    std::string text = Format(Localize(leftKey), left);
    if (here > 0) text += " " + Localize(hereKey);
    if (here < left) text += " " + Localize(elsewhereKey);
    RequireComponent<engine::Label>(*this).SetText(text);
  }

  engine::Ref<QuestAsset> questInProgress;
  std::string questGoalName;
  std::string leftKey;
  std::string hereKey;
  std::string elsewhereKey;
  bool isStale = true;
};
ENGINE_CLASS(GoalSign);

}  // namespace
}  // namespace game
