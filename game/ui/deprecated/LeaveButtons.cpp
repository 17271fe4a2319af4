#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "game/ui/community/RateWindows.h"

namespace game {
namespace {

// Two buttons that lead to the map and to the town. The first press on either of them may ask the
// player to rate the game instead.
class LeaveButtons : public engine::Component {
 public:
  void OpenMap() {
    if (!AsksToRate()) maps->SetActive(true);
  }
  void GoToTown() {
    if (!AsksToRate()) (sceneLoader ? *sceneLoader : *SceneLoader::Instance()).LoadGame();
  }

  static void Describe(engine::Description<LeaveButtons>& d) {
    d.Needed("RateGame", &LeaveButtons::rateGame)
        .Needed("Maps", &LeaveButtons::maps)
        .Field("SceneLoader", &LeaveButtons::sceneLoader)
        .Field("Tried", &LeaveButtons::tried)
        .Method("OpenMap", &LeaveButtons::OpenMap)
        .Method("GoToTown", &LeaveButtons::GoToTown);
  }

 private:
  bool AsksToRate() { return !std::exchange(tried, true) && rateGame->TryOpen(); }

  engine::Ref<RateGame> rateGame;
  engine::Ref<engine::SceneObject> maps;
  engine::Ref<SceneLoader> sceneLoader;  // if set, used instead of SceneLoader::Instance()
  bool tried = false;
};
ENGINE_CLASS(LeaveButtons);

}  // namespace
}  // namespace game
