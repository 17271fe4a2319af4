#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/characters/stats/StatName.h"
#include "game/devtools/NeededHero.h"
#include "game/quests/QuestNote.h"

namespace game {
namespace {

// Completes the listed quests at once, in their order, so that a developer can look at what they
// unlock.
class QuestGift : public engine::Component {
 public:
  static void Describe(engine::Description<QuestGift>& d) { d.Field("quests", &QuestGift::quests); }

 protected:
  void Start() override {
    Player& player = NeededHero();
    QuestNote& note = QuestNote::Of(player);
    // Switch off experience while the quests are completed: their rewards must not raise the hero's
    // level.
    Stat& growth = player.Stats().expGain;
    const StatModifier none(StatName::ExpGain, -100, ModifierType::Multiplier);
    growth.AddModifier(none);
    for (const auto& asset : quests) {
      note.TryTakeOn(*asset);
      Quest* quest = note.FindQuest(*asset);
      if (!quest) continue;  // the hero has finished this quest earlier
      while (!quest->IsCompleted()) {
        for (Goal& goal : quest->CurrentStep()->Goals()) goal.SetAmount(goal.RequiredAmount());
      }
      note.TryHandIn(*asset);
    }
    growth.RemoveModifier(none);
  }

 private:
  std::vector<engine::Ref<QuestAsset>> quests;
};
ENGINE_CLASS(QuestGift);

}  // namespace
}  // namespace game
