#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/characters/actors/Player.h"
#include "game/quests/QuestNote.h"

namespace game {
namespace {

// Lets the player have done some quests, to look at what they change.
class QuestGift : public engine::Component {
 public:
  static void Describe(engine::Description<QuestGift>& d) {
    d.Needed("quests", &QuestGift::quests);
  }

 protected:
  void Start() override {
    for (const auto& quest : quests) Finish(*quest);
  }

 private:
  static void Finish(const QuestAsset& asset) {
    QuestNote& note = QuestNote::Of(*Player::Current());
    note.TryAcceptQuest(asset);
    while (Quest* quest = note.FindQuestInProgress(asset)) {
      // Another step may begin with any of them.
      for (Goal& goal : quest->CurrentStep()->Goals()) goal.SetAmount(goal.RequiredAmount());
    }
    note.TryFinishQuest(asset);
  }

  std::vector<engine::Ref<QuestAsset>> quests;  // in the order in which they can be taken
};
ENGINE_CLASS(QuestGift);

}  // namespace
}  // namespace game
