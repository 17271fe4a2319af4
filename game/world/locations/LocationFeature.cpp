/*
 * Names the type and the percentage of a feature for the engine.
 */
#include "game/world/locations/LocationFeature.h"

#include "engine/content/Describe.h"

namespace game {

void LocationFeature::Describe(engine::Description<LocationFeature>& d) {
  d.Field("type", &LocationFeature::type).Field("Per", &LocationFeature::Per);
}

}  // namespace game
