#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/foundation/Contracts.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"

namespace game {
namespace {

// Activates its object only if the location has one of the listed difficulties. Example: additional
// monsters in the harder difficulties.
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
