#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Contracts.h"
#include "game/world/locations/Location.h"
#include "game/world/spawners/SpawnPointsHolder.h"

namespace game {
namespace {

// Creates spawners and lets them use the free spawn points of a location. No file in content/ uses
// this class.
class RandomSpawnersSpawner : public engine::Component {
 public:
  // Called by events that pass a location, such as "initEvent" of Location.
  void TrySpawn(Location& target) {
    auto* holder = target.Object().GetInChildren<SpawnPointsHolder>();
    if (!holder) return;
    for (const auto& spawner : spawners) {
      engine::SceneObject& made = spawner->CreateAt(holder->Object().Position(), &holder->Object());
      for (auto* each : made.GetAllInChildren<IInitializable<Location&, SpawnPointsHolder&>>()) {
        each->Initialize(target, *holder);
      }
    }
  }

  static void Describe(engine::Description<RandomSpawnersSpawner>& d) {
    d.Needed("spawners", &RandomSpawnersSpawner::spawners)
        .Method("TrySpawn", &RandomSpawnersSpawner::TrySpawn);
  }

 private:
  std::vector<engine::Ref<engine::Template>> spawners;
};
ENGINE_CLASS(RandomSpawnersSpawner);

}  // namespace
}  // namespace game
