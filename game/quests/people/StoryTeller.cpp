#include <ranges>

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/people/services/Teller.h"
#include "game/quests/QuestNote.h"

namespace game {
namespace {

// Starts a dialogue whose first text depends on which chapters of the story the player has
// finished.
class StoryTeller : public Teller {
 public:
  struct Chapter {
    engine::Ref<QuestAsset> after;
    int nodeId = 0;

    static void Describe(engine::Description<Chapter>& d) {
      d.Needed("after", &Chapter::after).Needed("nodeId", &Chapter::nodeId);
    }
  };

  static void Describe(engine::Description<StoryTeller>& d) {
    d.Base<Teller>().Needed("chapters", &StoryTeller::chapters);
  }

 protected:
  // Begins with the node for the latest chapter that the player has finished. Skips chapters whose
  // node doesn't exist.
  DialoguesV2::Dialogue Begin() const override {
    const QuestNote& note = QuestNote::Of(*Player::Current());
    for (const Chapter& chapter : std::views::reverse(chapters)) {
      if (note.IsFinished(*chapter.after) && DialogueAsset().GetNode(chapter.nodeId)) {
        return {DialogueAsset(), chapter.nodeId};
      }
    }
    return Teller::Begin();
  }

 private:
  std::vector<Chapter> chapters;  // in the order of the story
};
ENGINE_CLASS(StoryTeller);

}  // namespace
}  // namespace game
