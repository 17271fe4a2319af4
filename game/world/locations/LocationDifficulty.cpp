/*
 * Registers both asset types with the engine, names their fields for it, and answers what entry
 * costs and whether a set includes a given difficulty.
 */
#include "game/world/locations/LocationDifficulty.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(LocationDifficulty);
ENGINE_CLASS(LocationDifficulties);

void LocationDifficulty::Describe(engine::Description<LocationDifficulty>& d) {
  d.Field("id", &LocationDifficulty::id)
      .Field("name", &LocationDifficulty::name)
      .NamesText({"(Difficulty)"})
      .Field("accessType", &LocationDifficulty::accessType)
      .Field("entranceFee", &LocationDifficulty::entranceFee)
      .Field("features", &LocationDifficulty::features)
      .Field("newDrops", &LocationDifficulty::newDrops);
}

// accessType decides, not the item: an entranceFee that is filled in while accessType is None
// still gives an empty fee.
ItemAssetInfo LocationDifficulty::EntranceFee() const {
  return accessType == AccessType::EntranceFee ? entranceFee : ItemAssetInfo();
}

// An empty set gives false for each difficulty, so it doesn't stand for "all difficulties".
bool LocationDifficulties::Contains(const LocationDifficulty& difficulty) const {
  return std::ranges::any_of(difficulties,
                             [&](const auto& each) { return each.Get() == &difficulty; });
}

void LocationDifficulties::Describe(engine::Description<LocationDifficulties>& d) {
  d.Field("difficulties", &LocationDifficulties::difficulties);
}

}  // namespace game
