#include "engine/content/Describe.h"
#include "engine/object/Component.h"
#include "game/devtools/NeededHero.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestWindow.h"

namespace game {
namespace {

// Shows the window of every quest as it is offered and as it is handed in, so that a developer can
// read its texts.
class QuestTour : public engine::Component {
 public:
  void Next() {
    const auto& quests = QuestFiles::Assets();
    auto* window = UserInterface::GetWindow<QuestWindow>();
    if (!window || quests.empty()) return;
    window->Open(*quests[shown / 2 % quests.size()],
                 shown % 2 == 0 ? QuestWindow::Mode::Offer : QuestWindow::Mode::Finish);
    ++shown;
  }

  // Accepts all quests that the hero can accept now.
  void TakeAll() {
    QuestNote& note = QuestNote::Of(NeededHero());
    for (const QuestAsset* quest : QuestFiles::Assets()) note.TryAcceptQuest(*quest);
  }

  static void Describe(engine::Description<QuestTour>& d) {
    d.Method("Next", &QuestTour::Next).Method("TakeAll", &QuestTour::TakeAll);
  }

 private:
  std::size_t shown = 0;
};
ENGINE_CLASS(QuestTour);

}  // namespace
}  // namespace game
