/*
 * Decides whether loot may drop by looking up the type of the current location in a configured
 * list. The two characters passed in play no part.
 */
#include <algorithm>
#include <vector>

#include "engine/content/Describe.h"
#include "game/loot/DropRequirement.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_ENUM(LimitationType, int, Drop, DontDrop);

namespace {

// Allows or forbids a drop in certain types of locations. No file in content/ uses this class.
class LocationTypeRequirement : public DropRequirement {
 public:
  bool IsFulfilled(const Character&, const Character*) const override {
    const auto* manager = LocationManager::Instance();
    const Location* place = manager ? manager->CurrentLocation() : nullptr;
    // Without a known location the answer is no in both modes, even for DontDrop.
    if (!place) return false;
    const bool isListed =
        std::ranges::find(locationTypes, place->Asset().Type()) != locationTypes.end();
    // DontDrop turns the result round: a listed type gives true == false, so no drop, and an
    // unlisted one gives false == false, so a drop. At a known location, an empty list thus blocks
    // everything under Drop and nothing under DontDrop.
    return isListed == (limitationType == LimitationType::Drop);
  }

  static void Describe(engine::Description<LocationTypeRequirement>& d) {
    d.Base<DropRequirement>()
        .Field("limitationType", &LocationTypeRequirement::limitationType)
        .Needed("locationTypes", &LocationTypeRequirement::locationTypes);
  }

 private:
  LimitationType limitationType = LimitationType::Drop;
  std::vector<LocationType> locationTypes;
};
ENGINE_CLASS(LocationTypeRequirement);

}  // namespace
}  // namespace game
