#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Contracts.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game {
namespace {

// Keeps its object active only in some difficulties of the location, such as further monsters in
// the harder ones.
class OnlyOnDifficulties : public InitializableBehaviour<Location&> {
 public:
  void Initialize(Location& location) override {
    Object().SetActive(difficulties->Contains(location.Difficulty()));
  }

  static void Describe(engine::Description<OnlyOnDifficulties>& d) {
    d.Needed("difficulties", &OnlyOnDifficulties::difficulties);
  }

 private:
  engine::Ref<LocationDifficulties> difficulties;
};
ENGINE_CLASS(OnlyOnDifficulties);

}  // namespace
}  // namespace game
