// Requirements for drops that depend on the location in which a monster dies.
#include <algorithm>
#include <vector>

#include "engine/content/Describe.h"
#include "game/loot/DropRequirement.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationDifficulty.h"
#include "game/world/locations/LocationManager.h"

namespace game {

namespace {

// Gives null both when there is no LocationManager and when the manager has no current location,
// so callers need a single null check.
const Location* CurrentLocation() {
  return LocationManager::Instance() ? LocationManager::Instance()->CurrentLocation() : nullptr;
}

class DifficultyRequirement : public DropRequirement {
 public:
  bool IsFulfilled(const Character&, const Character*) const override {
    const Location* place = CurrentLocation();
    // Compares addresses, so a listed difficulty matches only if it is the very object that the
    // location refers to. Without a current location, or with an empty list, the requirement isn't
    // fulfilled.
    return place && std::ranges::any_of(difficulties, [&](const auto& each) {
             return each == &place->Difficulty();
           });
  }

  static void Describe(engine::Description<DifficultyRequirement>& d) {
    d.Base<DropRequirement>().Needed("difficulties", &DifficultyRequirement::difficulties);
  }

 private:
  std::vector<engine::Ref<LocationDifficulty>> difficulties;
};
ENGINE_CLASS(DifficultyRequirement);

}  // namespace
}  // namespace game
